/*
 * Agrees on a secret by Diffie-Hellman with numbers of 128 bits and uses it as the key of an RC4
 * stream. Each side hands out its public key and passes the other's to Exchange, which computes
 * the secret and prepares the state that Encrypt starts from. Reset leads back to the state
 * without a secret, with a new key pair.
 */
#include "Framework/Common/Crypto/DHCrypt.h"

DHExchange::UInt128 DHExchange::FromBytes(std::string_view bytes) {
  UInt128 number = 0;
  // Begins with the last byte, so that the first ends up lowest: 5, 1 and then zeros give 261. It
  // reads 16 bytes unchecked; Secret tests the length beforehand.
  for (size_t i = KeyLength; i--;) number = number << 8 | static_cast<uint8_t>(bytes[i]);
  return number;
}

std::string DHExchange::ToBytes(UInt128 number) {
  std::string bytes(KeyLength, 0);
  for (char& c : bytes) {
    c = static_cast<char>(number);
    number >>= 8;
  }
  return bytes;
}

// Multiplies by doubling and adding, since a full product would need 256 bits. Comparing with P -
// a first avoids an overflow that would go unnoticed. Adding PComplement subtracts P modulo 2^128:
// for a = P - 1 the doubled value becomes P - 2.
DHExchange::UInt128 DHExchange::MulMod(UInt128 a, UInt128 b) {
  UInt128 result = 0;
  for (; b; b >>= 1) {
    if (b & 1) result = result >= P - a ? result - (P - a) : result + a;
    a = a >= P - a ? 2 * a + PComplement : 2 * a;
  }
  return result;
}

DHExchange::UInt128 DHExchange::PowMod(UInt128 base, UInt128 exponent) {
  if (base > P) base -= P;
  UInt128 result = 1;
  // Squares the base for each bit of the exponent and multiplies it in where the bit is set:
  // exponent 5 takes base^1 and base^4.
  for (; exponent; exponent >>= 1) {
    if (exponent & 1) result = MulMod(result, base);
    base = MulMod(base, base);
  }
  return result;
}

DHExchange::KeyPair DHExchange::CreateKeyPair() {
  std::string key = RandomBytes(KeyLength);
  return {ToBytes(PowMod(G, FromBytes(key))), key};
}

std::optional<std::string> DHExchange::Secret(std::string_view privateKey, std::string_view peerPublicKey) {
  if (privateKey.size() != KeyLength || peerPublicKey.size() != KeyLength) return std::nullopt;
  return ToBytes(PowMod(FromBytes(peerPublicKey), FromBytes(privateKey)));
}

Rc4Cipher::State Rc4Cipher::Rc4Init(std::string_view key) {
  if (key.empty()) throw CryptError("an empty key");
  State state;
  for (size_t i = 0; i < 256; ++i) state[i] = static_cast<uint8_t>(i);
  uint8_t j = 0;
  for (size_t i = 0; i < 256; ++i) {
    // A short key is repeated, and the sum wraps at 256 by its type.
    j = static_cast<uint8_t>(j + state[i] + static_cast<uint8_t>(key[i % key.size()]));
    std::swap(state[i], state[j]);
  }
  return state;
}

// The state is a copy, so the caller's stays as the key left it and each message can be deciphered
// by itself, in any order. XOR makes a second pass undo the first.
void Rc4Cipher::Rc4Crypt(State state, std::string& data) {
  uint8_t i = 0, j = 0;
  for (char& c : data) {
    j = static_cast<uint8_t>(j + state[++i]);
    std::swap(state[i], state[j]);
    c = static_cast<char>(c ^ state[static_cast<uint8_t>(state[i] + state[j])]);
  }
}

void DHCrypt::Exchange(std::string_view peerPublicKey) {
  if (ready_) return;
  auto secret = DHExchange::Secret(keys_.privateKey, peerPublicKey);
  if (!secret) throw CryptError("the peer's key has not 16 bytes");
  SetSecret(*secret);
}

void DHCrypt::SetSecret(std::string_view key) {
  // Throws on an empty key before `ready_` is set.
  keyedState_ = Rc4Cipher::Rc4Init(key);
  ready_ = true;
}

void DHCrypt::Reset() {
  // Without a secret the key pair stays, so a public key already handed out remains valid.
  if (!ready_) return;
  ready_ = false;
  keys_ = DHExchange::CreateKeyPair();
}

std::string DHCrypt::Encrypt(std::string_view data, int, int count) {
  size_t size = count == 0 ? data.size() : static_cast<size_t>(count);
  if (count < 0 || size > data.size()) throw std::out_of_range("bytes beyond the end");
  std::string out(data.substr(0, size));
  if (ready_) Rc4Cipher::Rc4Crypt(keyedState_, out);
  return out;
}
