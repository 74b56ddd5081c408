/*
 * Holds the ciphers, digests, Base64 and key exchange to fixed bytes, round trips and refusals.
 * CryptoUtility::CreateCrypt returns a crypt and also makes it the current one, which the static
 * Encrypt and Decrypt then use, so those calls depend on the last CreateCrypt. A DHCrypt instead
 * keeps its own state: it passes texts through unchanged until an exchange or SetSecret gives it a
 * key, and Reset takes it back there.
 */
#include <gtest/gtest.h>

#include "Framework/Common/Crypto/BaseHash.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/Common/Crypto/DHCrypt.h"
#include "tests/Expected.h"

namespace {
// 36 bytes are two blocks of 16 and 4 over, so a padded mode gives 48 bytes and an unpadded one
// 36.
const std::string kText = "Two rivers meet below the old ferry.";
const std::string kPassword = "river ferry 两水";
}  // namespace

// The expected bytes are those of the openssl and md5sum commands.
TEST(Ciphers, GiveWhatOtherToolsGive) {
  // Names are read in any case, and an unknown or absent mode falls back to CBC. The aes-128 row
  // matches the 256 ones because the key comes from the password, not from the size in the name.
  // OFB and CFB agree in their first block and part after it. CTS keeps 4 bytes of the second
  // block before a full last one: 16 + 4 + 16 = 36.
  struct {
    const char* spec;
    const char* expected;
  } cases[] = {
      {"aes", "2b1427c58a0867e606b84a01c930214b7c54e2ca9bc0215e4114b5da09940a399229b179d186a7cf0b4e0f5ca89810ab"},
      {"AES-256-CBC",
       "2b1427c58a0867e606b84a01c930214b7c54e2ca9bc0215e4114b5da09940a399229b179d186a7cf0b4e0f5ca89810ab"},
      {"aes-128-other",
       "2b1427c58a0867e606b84a01c930214b7c54e2ca9bc0215e4114b5da09940a399229b179d186a7cf0b4e0f5ca89810ab"},
      {"aes-256-ecb",
       "63e478d6653548fe882ed5b29acba93d4a43671d97ada226bfde898148622d63241c38b0d84ab8bf9d5309a45cb4bf7e"},
      {"aes-256-ofb", "939e1f10a4b0f128323f8b1aa1f70c77019c05a3e43226b2e15739f39174068e6b67d944"},
      {"aes-256-cfb", "939e1f10a4b0f128323f8b1aa1f70c77ffecf0883a222c8728c0d988dfc1aabe2dc27a30"},
      {"aes-256-cts", "2b1427c58a0867e606b84a01c930214b7c54e2cacba3897d6fadf1c5020cc1f14c7ea616"}};
  for (auto& c : cases) {
    auto crypt = CryptoUtility::CreateCrypt(c.spec, kPassword);
    EXPECT_EQ(Hex(crypt->Encrypt(kText)), c.expected) << c.spec;
    // Goes through the static pair on purpose, to show that the crypt created above has become the
    // current one.
    EXPECT_EQ(CryptoUtility::Decrypt(CryptoUtility::Encrypt(kText)), kText) << c.spec;
  }
  auto small =
      CryptFactory::Create("aes-256", CryptoUtility::Sha256(kPassword).substr(0, 16), CryptoUtility::Md5(kPassword));
  // Offset 2 skips the dashes and the length 36 takes the rest, so just kText is encrypted.
  EXPECT_EQ(Hex(small->Encrypt("--" + kText, 2, 36)),
            "d2c2005e5b8161b97aba4d9467ebb8912559e8c7126aaaafdb7c8d54c08db4aab2e87dc63ea60359dd35930c9c8c587d");
  // The 16-byte key decides the size, although the name says 256.
  EXPECT_EQ(small->Algorithm()->KeySize(), 128);
  // Padding adds at least one byte, so an empty text fills one block and a text of exactly 16
  // bytes needs a second.
  EXPECT_EQ(small->Encrypt("").size(), 16u);
  EXPECT_EQ(small->Encrypt(kText.substr(0, 16)).size(), 32u);
  // Without a key given, the crypt supplies its own, so the test relies on the round trip instead
  // of fixed bytes.
  auto keyless = CryptFactory::Create("aes-192");
  EXPECT_EQ(keyless->Decrypt(keyless->Encrypt(kText)), kText);

  EXPECT_EQ(CryptoUtility::Md5Hex(kText), "246656c91a593c80fbb2fb9a3f144d9b");
  EXPECT_EQ(CryptoUtility::Sha256Hex(kText), "1833104f90bb496a5c9011707ffb350c83ee762267db781be9e70695929abe84");
  EXPECT_EQ(HashFactory::Create("MD5")->ComputeHash(""), CryptoUtility::Md5(""));
  EXPECT_EQ(CryptoUtility::Md5Hex(""), "d41d8cd98f00b204e9800998ecf8427e");
}

TEST(Ciphers, RefuseWhatTheyCannotDo) {
  auto crypt = CryptFactory::Create("aes-256-cbc", std::string(32, 'k'), std::string(16, 'v'));
  std::string bytes = crypt->Encrypt(kText);
  // 47 bytes are not whole blocks.
  EXPECT_THROW(crypt->Decrypt(bytes.substr(1)), CryptError);
  // Whole blocks, but the text now ends in "fe", and the value of that last letter is no possible
  // padding length.
  EXPECT_THROW(crypt->Decrypt(bytes.substr(0, 32)), CryptError);
  EXPECT_THROW(crypt->Decrypt(""), CryptError);
  // A bad range is std::out_of_range, which keeps a caller's mistake apart from bad contents,
  // reported as CryptError.
  EXPECT_THROW(crypt->Decrypt(bytes, 16, 0), std::out_of_range);
  EXPECT_THROW(crypt->Encrypt(bytes, -1, 3), std::out_of_range);
  for (const char* spec : {"aes--cbc", "aes-100", "aes-x", "dh-128"})
    EXPECT_THROW(CryptFactory::Create(spec), CryptError) << spec;
  EXPECT_THROW(CryptFactory::Create("aes", "short"), CryptError);
  EXPECT_THROW(CryptFactory::Create("aes", std::string(32, 'k'), "short"), CryptError);
  Expected::Error("crypt type des-56-cbc not found.");
  EXPECT_FALSE(CryptoUtility::CreateCrypt("des-56-cbc", "x"));
  // The failed CreateCrypt has replaced the current crypt with null, so the static calls throw
  // until another one is created.
  EXPECT_THROW(CryptoUtility::Encrypt("x"), NullObject);
  Expected::Error("hash type Sha1 not found.");
  EXPECT_FALSE(HashFactory::Create("Sha1"));
  EXPECT_TRUE(Expected::Seen("des") && Expected::Seen("Sha1"));
}

TEST(Base64, ReadsWhatItWritesAndNothingElse) {
  EXPECT_EQ(CryptoUtility::ToBase64(kText), "VHdvIHJpdmVycyBtZWV0IGJlbG93IHRoZSBvbGQgZmVycnku");
  // Lengths 0 to 4 cover each remainder of three, and so no, two and one padding signs. The
  // explicit length of 5 is needed because the bytes contain zeros.
  for (size_t n = 0; n < 5; ++n) {
    std::string bytes = std::string("\0\xff\x10\0\0", 5).substr(0, n);
    EXPECT_EQ(CryptoUtility::FromBase64(CryptoUtility::ToBase64(bytes)), bytes);
  }
  // Blanks and line breaks are skipped, even between groups.
  EXPECT_EQ(CryptoUtility::FromBase64(" VHdv\r\nIHJp "), "Two ri");
  // Refused are an incomplete group, padding in the wrong place or in excess, and signs outside
  // the standard alphabet, such as the "-" of the URL form.
  for (const char* bad : {"VHd", "VH=v", "V===", "====", "VHd!", "VHdv-A==", "两水"})
    EXPECT_THROW(CryptoUtility::FromBase64(bad), CryptError) << bad;
}

TEST(ChannelCipher, AgreesOnASecret) {
  using namespace DHExchange;
  EXPECT_EQ(PowMod(G, 1), G);
  EXPECT_EQ(PowMod(G, 0), UInt128{1});
  // Minus one squared is one in modular arithmetic, so the largest factors have an answer known in
  // advance.
  EXPECT_EQ(MulMod(P - 1, P - 1), UInt128{1});
  // Sets bits in both 64-bit halves, so losing either one would change the result.
  UInt128 exponent = UInt128{0x0123456789abcdef} << 64 | 0xfedcba9876543210;
  EXPECT_EQ(Hex(ToBytes(PowMod(G, exponent))), "3cfff2ba87aa53241388829f9723318f");
  EXPECT_FALSE(Secret("short", std::string(16, 'x')));

  DHCrypt a, b, c;
  EXPECT_EQ(a.Encrypt(kText), kText);
  EXPECT_THROW(a.Exchange("short"), CryptError);
  // A refused exchange leaves the crypt as it was, and a proper one can still follow.
  EXPECT_FALSE(a.IsReady());
  a.Exchange(b.PublicKey());
  b.Exchange(a.PublicKey());
  // The first exchange stands. If this one replaced the key, b could no longer read what a
  // encrypts.
  a.Exchange(c.PublicKey());  // too late
  EXPECT_NE(a.Encrypt(kText), kText);
  EXPECT_EQ(b.Decrypt(a.Encrypt(kText)), kText);
  EXPECT_EQ(a.Encrypt(kText, 7, 4), a.Encrypt(kText).substr(0, 4));
  std::string before = a.PublicKey();
  a.Reset();
  // Reset also makes a new key pair, so the other side has to exchange again.
  EXPECT_NE(a.PublicKey(), before);
  EXPECT_EQ(a.Encrypt(kText), kText);
  // A fixed 16-byte secret makes the output repeatable, unlike the generated pairs above. The
  // result is as long as the text, without padding.
  a.SetSecret("sixteen byte key");
  EXPECT_EQ(Hex(a.Encrypt(kText)), "daa5dcaac56938c6b93d94bbb1c28167b635358850748adfcf35e44e471be3b7e2c73c3f");
}
