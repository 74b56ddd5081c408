/*
 * Computes digests through OpenSSL and picks the kind by name, in upper or lower case. A subclass
 * only has to name its algorithm; ComputeHash does the rest and returns raw bytes, not hex digits.
 */
#include "Framework/Common/Crypto/BaseHash.h"

#include <openssl/evp.h>

#include "Engine/Core/Log.h"

std::string BaseHash::ComputeHash(std::string_view data) const {
  const EVP_MD* algorithm = Algorithm();
  if (!algorithm) ThrowNullObject(typeid(*this));
  // The algorithm decides the length, 16 bytes for MD5 and 32 for SHA-256, so EVP_Digest need not
  // report it.
  std::string digest(static_cast<size_t>(EVP_MD_get_size(algorithm)), 0);
  if (EVP_Digest(data.data(), data.size(), reinterpret_cast<uint8_t*>(digest.data()), nullptr, algorithm, nullptr) != 1)
    throw std::runtime_error("no digest");
  return digest;
}

const evp_md_st* MD5Hash::Algorithm() const { return EVP_md5(); }
const evp_md_st* SHA256Hash::Algorithm() const { return EVP_sha256(); }

Ref<BaseHash> HashFactory::Create(std::string_view name) {
  std::string lower = Lower(name);
  if (lower == "md5") return Make<MD5Hash>();
  if (lower == "sha256") return Make<SHA256Hash>();
  Log::Error("hash type {0} not found.", {name});
  return nullptr;
}
