// The digests that are chosen by name.
#pragma once
#include "Engine/Core/Object.h"

struct evp_md_st;

class BaseHash : public Object {
 public:
  virtual const evp_md_st* Algorithm() const { return nullptr; }
  virtual std::string ComputeHash(std::string_view data) const;
};

class MD5Hash : public BaseHash {
 public:
  const evp_md_st* Algorithm() const override;
};

class SHA256Hash : public BaseHash {
 public:
  const evp_md_st* Algorithm() const override;
};

namespace HashFactory {
// "md5" or "sha256"; any other name gives none and an error line.
Ref<BaseHash> Create(std::string_view name);
}  // namespace HashFactory
