/*
 * Turns a text such as "aes-256-cbc" into a cipher object, and gives ciphers built on a
 * BlockCipher their work on part of the data. Create applies size, mode, key and vector in that
 * order, because setting a size drops the key.
 */
#include "Framework/Common/Crypto/BaseCrypt.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Crypto/DHCrypt.h"

namespace {
std::string_view Part(std::string_view data, int offset, int count) {
  size_t from = static_cast<size_t>(offset), size = count == 0 ? data.size() : static_cast<size_t>(count);
  // The start is checked first, so the subtraction cannot wrap. As a count of 0 means the full
  // length, it fits only an offset of 0: with 10 bytes and offset 4, 10 is more than the 6 left,
  // and this throws.
  if (offset < 0 || count < 0 || from > data.size() || size > data.size() - from)
    throw std::out_of_range("bytes beyond the end");
  return data.substr(from, size);
}
}  // namespace

std::string BaseCrypt::Encrypt(std::string_view data, int offset, int count) {
  return Checked(Algorithm())->Encrypt(Part(data, offset, count));
}

std::string BaseCrypt::Decrypt(std::string_view data, int offset, int count) {
  return Checked(Algorithm())->Decrypt(Part(data, offset, count));
}

Ref<BaseCrypt> CryptFactory::Create(std::string_view spec, std::string_view key, std::string_view iv) {
  auto parts = Split(spec, "-");
  std::string type = parts.empty() ? "" : Lower(parts[0]);
  if (type == "dh") {
    if (parts.size() > 1 || !key.empty() || !iv.empty())
      throw CryptError("the cipher \"dh\" agrees on its key with a peer");
    return Make<DHCrypt>();
  }
  if (type != "aes") {
    Log::Error("crypt type {0} not found.", {spec});
    return nullptr;
  }
  auto crypt = Make<AESCrypt>();
  if (parts.size() > 1) {
    auto bits = ParseWhole(parts[1]);
    if (!bits) throw CryptError("no key size in \"" + std::string(spec) + "\"");
    // A size other than 128, 192 or 256 throws here, even if a key follows that would decide the
    // size.
    crypt->Algorithm()->SetKeySize(ClampToInt(*bits));
  }
  if (parts.size() > 2) {
    const std::string_view modes[] = {"cbc", "ecb", "ofb", "cfb", "cts"};
    auto mode = std::find(std::begin(modes), std::end(modes), Lower(parts[2]));
    // The list follows the order of Mode, which begins at 1: "cfb" is at index 3 and gives 4, CFB.
    // An unknown mode is passed over and leaves CBC.
    if (mode != std::end(modes)) crypt->Algorithm()->mode = static_cast<BlockCipher::Mode>(mode - modes + 1);
  }
  if (!key.empty()) crypt->SetKey(key);
  if (!iv.empty()) crypt->SetIV(iv);
  return crypt;
}
