/*
 * Offers digests, Base64 and one cipher shared by the whole program. CreateCrypt puts its result
 * in the shared place, which Encrypt and Decrypt then use, so it has to be called before them. The
 * digest objects are made at first use and kept until the end.
 */
#include "Framework/Common/Crypto/CryptoUtility.h"

#include <openssl/evp.h>

#include "Framework/Common/Crypto/BaseHash.h"

namespace {
Ref<BaseCrypt>& Current() {
  static auto& crypt = *new Ref<BaseCrypt>;
  return crypt;
}

bool IsSpace(char c) { return c == ' ' || c == '\n' || c == '\r' || c == '\t'; }
}  // namespace

Ref<BaseCrypt> CryptoUtility::CreateCrypt(std::string_view spec, std::string_view password) {
  // SHA-256 gives a key of 32 bytes, so AES runs with 256 bits whatever size the spec names; MD5
  // gives the 16 bytes of the vector. The type "dh" takes no key and therefore throws here.
  return CreateCrypt(spec, Sha256(password), Md5(password));
}

Ref<BaseCrypt> CryptoUtility::CreateCrypt(std::string_view spec, std::string_view key, std::string_view iv) {
  // If Create throws, the former cipher stays; an unknown type puts none in its place.
  return Current() = CryptFactory::Create(spec, key, iv);
}

Ref<BaseCrypt> CryptoUtility::CurrentCrypt() { return Current(); }
std::string CryptoUtility::Encrypt(std::string_view data) { return Current()->Encrypt(data); }
std::string CryptoUtility::Decrypt(std::string_view data) { return Current()->Decrypt(data); }

std::string CryptoUtility::Md5(std::string_view data) {
  static auto& md5 = *new Ref<BaseHash>(HashFactory::Create("md5"));
  return md5->ComputeHash(data);
}

std::string CryptoUtility::Sha256(std::string_view data) {
  static auto& sha256 = *new Ref<BaseHash>(HashFactory::Create("sha256"));
  return sha256->ComputeHash(data);
}

std::string CryptoUtility::Md5Hex(std::string_view data) { return Hex(Md5(data)); }
std::string CryptoUtility::Sha256Hex(std::string_view data) { return Hex(Sha256(data)); }

std::string CryptoUtility::FromBase64(std::string_view text) {
  // Declared outside the condition because `text` points into it until the end.
  std::string dense;
  if (std::count_if(text.begin(), text.end(), IsSpace)) {
    std::remove_copy_if(text.begin(), text.end(), std::back_inserter(dense), IsSpace);
    text = dense;
  }
  size_t letters = std::min(text.find('='), text.size()), padding = text.size() - letters;
  std::string bytes(text.size() / 4 * 3, 0);
  // Only one or two "=" may stand at the end, with nothing else after the first. EVP_DecodeBlock
  // counts them as zero bytes: "TQ==" gives 3 bytes, and cutting 2 leaves "M".
  if (text.size() % 4 != 0 || padding > 2 || text.find_first_not_of('=', letters) != text.npos ||
      EVP_DecodeBlock(reinterpret_cast<uint8_t*>(bytes.data()), reinterpret_cast<const uint8_t*>(text.data()),
                      static_cast<int>(text.size())) != static_cast<int>(bytes.size()))
    throw CryptError("the text is no Base64");
  bytes.resize(bytes.size() - padding);
  return bytes;
}

std::string CryptoUtility::ToBase64(std::string_view data) {
  std::string text((data.size() + 2) / 3 * 4, 0);  // the closing zero falls on the one that a string has anyway
  EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), reinterpret_cast<const uint8_t*>(data.data()),
                  static_cast<int>(data.size()));
  return text;
}
