// What the rest of the program asks of ciphers, digests and Base64.
#pragma once
#include "Framework/Common/Crypto/BaseCrypt.h"

namespace CryptoUtility {
// Key and vector are digests of the password, so equal passwords always give equal ciphers. This packs data; it keeps
// no secret.
Ref<BaseCrypt> CreateCrypt(std::string_view spec, std::string_view password);
Ref<BaseCrypt> CreateCrypt(std::string_view spec, std::string_view key, std::string_view iv);
// The cipher made last.
Ref<BaseCrypt> CurrentCrypt();
std::string Encrypt(std::string_view data);
std::string Decrypt(std::string_view data);

std::string Md5(std::string_view data);
std::string Sha256(std::string_view data);
std::string Md5Hex(std::string_view data);
std::string Sha256Hex(std::string_view data);

// White space in the text does not matter; anything else that is no Base64 fails.
std::string FromBase64(std::string_view text);
std::string ToBase64(std::string_view data);
}  // namespace CryptoUtility
