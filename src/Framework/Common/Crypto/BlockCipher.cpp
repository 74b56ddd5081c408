/*
 * Runs AES over a whole text in one go with OpenSSL. The setters check and keep key and vector,
 * and Run makes a fresh context from them for each call, so no call depends on the one before.
 * Whatever OpenSSL refuses ends in a CryptError instead of partial output.
 */
#include "Framework/Common/Crypto/BlockCipher.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include "Engine/Core/Numbers.h"

namespace {
constexpr size_t kBlock = 16;

const uint8_t* Bytes(std::string_view s) { return reinterpret_cast<const uint8_t*>(s.data()); }

// Looked up once for each thread, since that takes as long as a short text.
const EVP_CIPHER* Algorithm(int mode, int keySize) {
  static const char* const names[] = {"CBC", "ECB", "OFB", "CFB", "CBC-CTS"};
  struct Free {
    void operator()(EVP_CIPHER* cipher) const { EVP_CIPHER_free(cipher); }
  };
  static thread_local std::map<std::pair<int, int>, std::unique_ptr<EVP_CIPHER, Free>> known;
  auto& cipher = known[{mode, keySize}];
  if (!cipher) {
    // Mode index 0 with 256 bits gives "AES-256-CBC". If the fetch fails, the entry stays null, so
    // Run throws and the next call tries again.
    const std::string name = "AES-" + NumberText(int64_t{keySize}) + "-" + names[mode];
    cipher.reset(EVP_CIPHER_fetch(nullptr, name.c_str(), nullptr));
  }
  return cipher.get();
}
}  // namespace

std::string RandomBytes(size_t count) {
  std::string bytes(count, 0);
  if (RAND_bytes(reinterpret_cast<uint8_t*>(bytes.data()), static_cast<int>(count)) != 1)
    throw CryptError("no random bytes");
  return bytes;
}

void BlockCipher::SetKeySize(int bits) {
  if (bits != 128 && bits != 192 && bits != 256) throw CryptError("no key of " + NumberText(int64_t{bits}) + " bits");
  keySize_ = bits;
  // A key of the former size must not outlive the change, so the size has to be set before the
  // key.
  key_.clear();
}

void BlockCipher::SetKey(std::string_view key) {
  SetKeySize(ClampToInt(static_cast<int64_t>(key.size()) * 8));
  key_ = key;
}

void BlockCipher::SetIV(std::string_view iv) {
  if (iv.size() != kBlock) throw CryptError("an initialisation vector has 16 bytes");
  iv_ = iv;
}

std::string BlockCipher::Run(std::string_view data, bool encrypt) {
  // OpenSSL takes lengths as int; the two blocks spared here are the ones added to the buffer
  // below.
  if (data.size() > kMaxInt - 2 * kBlock) throw CryptError("too many bytes for one run");
  // What is drawn here is kept, so the same object can decipher later what it enciphers now.
  if (key_.empty()) key_ = RandomBytes(static_cast<size_t>(keySize_) / 8);
  if (iv_.empty()) iv_ = RandomBytes(kBlock);

  const EVP_CIPHER* cipher = Algorithm(mode - CBC, keySize_);
  std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> run(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
  bool ok = cipher && EVP_CipherInit_ex2(run.get(), cipher, Bytes(key_), Bytes(iv_), encrypt, nullptr) == 1;
  EVP_CIPHER_CTX_set_padding(run.get(), padding == PKCS7);

  std::string out(data.size() + 2 * kBlock, 0);
  size_t done = 0;
  // Appends the output of one step at `done`. After a failure `ok` stays false and later steps are
  // skipped.
  auto add = [&](auto&& step) {
    int more = 0;
    ok = ok && step(reinterpret_cast<uint8_t*>(out.data()) + done, &more) == 1;
    done += static_cast<size_t>(more);
  };
  auto take = [&](std::string_view some) {
    if (!some.empty())
      add([&](uint8_t* to, int* more) {
        return EVP_CipherUpdate(run.get(), to, more, Bytes(some), static_cast<int>(some.size()));
      });
  };
  take(data);
  // Fills up to a whole block: 20 bytes get 12 zeros, 16 get none. The unsigned minus wraps, which
  // is harmless because 16 divides the range of size_t.
  if (encrypt && padding == Zeros && mode <= ECB) take(std::string(-data.size() % kBlock, 0));
  // Writes the last block. With PKCS7 this is also where deciphering finds a wrong filling.
  add([&](uint8_t* to, int* more) { return EVP_CipherFinal_ex(run.get(), to, more); });
  if (!ok)
    throw CryptError(encrypt ? "the bytes cannot be enciphered"
                             : "the bytes cannot be deciphered: damaged, or another key");
  out.resize(done);
  return out;
}
