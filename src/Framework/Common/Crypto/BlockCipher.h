// AES over a whole run of bytes at once, byte for byte as other tools do it.
#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

struct CryptError : std::runtime_error {
  using runtime_error::runtime_error;
};

class BlockCipher {
 public:
  enum Mode { CBC = 1, ECB, OFB, CFB, CTS };
  // Only CBC and ECB fill up the last block. Zeros stay in the text when it is deciphered.
  enum Padding { None, PKCS7, Zeros };

  // 128, 192 or 256 bits. A key of that size is drawn when none is set until the first use.
  void SetKeySize(int bits);
  int KeySize() const { return keySize_; }
  void SetKey(std::string_view key);  // its length decides the key size
  void SetIV(std::string_view iv);    // 16 bytes

  std::string Encrypt(std::string_view data) { return Run(data, true); }
  std::string Decrypt(std::string_view data) { return Run(data, false); }

  Mode mode = CBC;
  Padding padding = PKCS7;

 private:
  std::string Run(std::string_view data, bool encrypt);
  int keySize_ = 256;
  std::string key_, iv_;
};

// From the system's source for secrets.
std::string RandomBytes(size_t count);
