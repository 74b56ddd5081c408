// The ciphers that are chosen by a short text such as "aes-256-cbc".
#pragma once
#include "Engine/Core/Object.h"
#include "Framework/Common/Crypto/BlockCipher.h"

// Enciphers and deciphers runs of bytes, each on its own: equal bytes give equal results.
class BaseCrypt : public Object {
 public:
  // `count` bytes from `offset`; a count of 0 stands for the length of the whole.
  virtual std::string Encrypt(std::string_view data, int offset = 0, int count = 0);
  virtual BlockCipher* Algorithm() { return nullptr; }
  virtual std::string Decrypt(std::string_view data, int offset = 0, int count = 0);

  void SetKey(std::string_view key) { Checked(Algorithm())->SetKey(key); }
  void SetIV(std::string_view iv) { Checked(Algorithm())->SetIV(iv); }
};

class AESCrypt : public BaseCrypt {
 public:
  BlockCipher* Algorithm() override { return &aes_; }

 private:
  BlockCipher aes_;
};

namespace CryptFactory {
// Type, key size in bits and mode, joined by "-"; the last two may be missing. A given key decides the key size itself.
// An unknown type gives none and an error line, a bad key size fails.
Ref<BaseCrypt> Create(std::string_view spec, std::string_view key = "", std::string_view iv = "");
}  // namespace CryptFactory
