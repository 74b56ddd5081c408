// A stream cipher whose key two sides agree on in the open. It is weak: 128 bits, no check of who the peer is, and the
// same key stream for every message. Nothing that needs protection should rely on it.
#pragma once
#include <array>
#include <optional>

#include "Framework/Common/Crypto/BaseCrypt.h"

namespace DHExchange {
using UInt128 = unsigned __int128;
constexpr size_t KeyLength = 16;
constexpr UInt128 PComplement = 159;
constexpr UInt128 P = 0 - PComplement;  // 2^128 - 159, a prime
constexpr UInt128 G = 5;

// Keys and secrets travel as 16 bytes, the least significant first.
UInt128 FromBytes(std::string_view bytes);
std::string ToBytes(UInt128 number);

UInt128 MulMod(UInt128 a, UInt128 b);
UInt128 PowMod(UInt128 base, UInt128 exponent);

struct KeyPair {
  std::string publicKey, privateKey;
};
KeyPair CreateKeyPair();
// None when a key has not the right length.
std::optional<std::string> Secret(std::string_view privateKey, std::string_view peerPublicKey);
}  // namespace DHExchange

namespace Rc4Cipher {
using State = std::array<uint8_t, 256>;
State Rc4Init(std::string_view key);
void Rc4Crypt(State state, std::string& data);
}  // namespace Rc4Cipher

// Passes bytes through unchanged until it has a secret.
class DHCrypt : public BaseCrypt {
 public:
  const std::string& PublicKey() const { return keys_.publicKey; }
  bool IsReady() const { return ready_; }
  // Takes the peer's public key; ignored once there is a secret.
  void Exchange(std::string_view peerPublicKey);
  void SetSecret(std::string_view key);
  void Reset();

  // Both do the same. They always begin at the first byte, whatever the offset.
  std::string Encrypt(std::string_view data, int offset = 0, int count = 0) override;
  std::string Decrypt(std::string_view data, int offset = 0, int count = 0) override {
    return Encrypt(data, offset, count);
  }

 private:
  DHExchange::KeyPair keys_ = DHExchange::CreateKeyPair();
  Rc4Cipher::State keyedState_{};
  bool ready_ = false;
};
