/*
 * Stores typed values as enciphered text in Preferences, under the MD5 of their key. Setters turn
 * a value into text, mend it, encipher it and encode it as Base64; getters go the same way back
 * and fall back to the default on failure. All entries share one secret, itself kept in
 * Preferences as "cipher". Each use of it first checks whether that secret was lost while other
 * entries are still there.
 */
#include "Framework/Common/Data/EncryptedPrefs.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Texts.h"
#include "Engine/Platform/Preferences.h"
#include "Framework/Common/Crypto/CryptoUtility.h"

namespace {
constexpr size_t kKey = 32, kVector = 16;

// What a key is stored under. There are few, and they are asked for all the time.
const std::string& Hidden(std::string_view key) {
  // Each thread has its own map, so no lock is needed, and the references stay valid because
  // nothing is removed.
  static thread_local std::map<std::string, std::string, std::less<>> known;
  auto at = known.find(key);
  return at != known.end() ? at->second : known.emplace(key, CryptoUtility::Md5Hex(key)).first->second;
}

// Without its key, what is stored stays closed; a new one would close it for good.
bool KeyIsLost() {
  // An empty "cipher" is normal at the first start, when nothing else is stored. It means a loss
  // only if there are entries besides "cipher" and "device".
  if (!Preferences::Get("cipher").empty() || !Preferences::HoldsMoreThan({"cipher", "device"})) return false;
  Preferences::Refresh();  // another copy of the program may just have begun
  return Preferences::Get("cipher").empty();
}

BlockCipher Cipher() {
  // Has to come before Once below, which could otherwise put a new key beside entries made with
  // the old one.
  if (!Preferences::IsShut() && KeyIsLost()) {
    Log::Warning("the key of all lives and settings cannot be read; they stay as they are, and nothing is saved");
    Preferences::Shut();
  }
  const std::string secret = Preferences::Once("cipher", [] { return RandomBytes(kKey + kVector); });
  BlockCipher cipher;
  // 32 of the 48 bytes are the key, which makes it AES-256, and the rest is the vector. A stored
  // secret of another length throws in these lines.
  cipher.SetKey(std::string_view(secret).substr(0, kKey));
  cipher.SetIV(std::string_view(secret).substr(kKey));
  cipher.padding = BlockCipher::Zeros;
  return cipher;
}

std::string Mended(std::string_view text) {
  size_t at = ValidLength(text);
  std::string out(text.substr(0, at));
  while (at < text.size()) AppendChar(out, NextChar(text, at));
  return out;
}

// With another key the letters make no sense, and nearly never a text.
std::string Decrypt(std::string_view stored) {
  std::string text = Cipher().Decrypt(CryptoUtility::FromBase64(stored));
  // Filling with zeros gives the cipher no means to notice a wrong key, so this test has to do it.
  if (ValidLength(text) != text.size()) throw CryptError("the entry belongs to another key");
  // Cuts the filling: a text of 5 bytes comes back as 16, with 11 zeros to drop. Zeros at the end
  // of the value itself go too.
  text.resize(text.find_last_not_of('\0') + 1);
  return text;
}

std::string Encrypt(std::string_view text) { return CryptoUtility::ToBase64(Cipher().Encrypt(text)); }

template <class T>
T Number(std::string_view key, T missing, auto parse) {
  auto number = parse(EncryptedPrefs::GetString(key, Value(missing).ToStr()));
  // A stored 3000000000 read as int gives the default instead of a cut number. NaN fails the
  // comparisons and gives it as well.
  return number && *number >= std::numeric_limits<T>::lowest() && *number <= std::numeric_limits<T>::max()
             ? static_cast<T>(*number)
             : missing;
}
}  // namespace

bool EncryptedPrefs::IsUnreadable(std::string_view key) {
  const std::string& hidden = Hidden(key);
  if (Preferences::IsUnreadable(hidden)) return true;
  try {
    // Only a trial; what counts is whether it throws.
    Decrypt(Preferences::Get(hidden));
    return false;
  } catch (const std::exception&) {
    return true;
  }
}

bool EncryptedPrefs::Claim(std::string_view key) { return Preferences::Claim(Hidden(key)); }
void EncryptedPrefs::Release(std::string_view key) { Preferences::Release(Hidden(key)); }

void EncryptedPrefs::Share(std::string_view key, Preferences::Join join) {
  Preferences::Share(Hidden(key), [join = std::move(join)](auto& before, auto& mine, auto& theirs) {
    std::string joined = mine;  // also when the other text makes no sense
    // The three texts arrive as stored, so they are deciphered for `join` and its result is
    // enciphered again; callers deal with plain text only.
    Guarded([&] { joined = Encrypt(join(Decrypt(before), Decrypt(mine), Decrypt(theirs))); }, "joining preferences");
    return joined;
  });
}

std::string EncryptedPrefs::GetString(std::string_view key, std::string_view missing) {
  try {
    std::string stored = Preferences::Get(Hidden(key), missing);
    // The default comes back from Get as plain text and must not be deciphered.
    return stored == missing ? stored : Decrypt(stored);
  } catch (const std::exception& error) {
    Log::Warning("the preference \"{0}\" counts as missing: {1}", {key, error.what()});
    return std::string(missing);
  }
}

void EncryptedPrefs::SetString(std::string_view key, std::string_view value) {
  std::string mended;
  // Decrypt refuses text that is not valid, so without mending the value would later count as
  // missing. `mended` owns the bytes that `value` then points to.
  if (ValidLength(value) != value.size()) value = mended = Mended(value);
  Preferences::Set(Hidden(key), Encrypt(value));
}

int EncryptedPrefs::GetInt(std::string_view key, int missing) { return Number(key, missing, ParseWhole); }
// Whole numbers of both sizes are stored as the same text, so GetInt and GetLong can read each
// other's entries.
void EncryptedPrefs::SetInt(std::string_view key, int value) { SetLong(key, value); }
int64_t EncryptedPrefs::GetLong(std::string_view key, int64_t missing) { return Number(key, missing, ParseWhole); }
void EncryptedPrefs::SetLong(std::string_view key, int64_t value) { SetString(key, NumberText(value)); }
float EncryptedPrefs::GetFloat(std::string_view key, float missing) { return Number(key, missing, ParseNumber); }
void EncryptedPrefs::SetFloat(std::string_view key, float value) { SetString(key, NumberText(value)); }

bool EncryptedPrefs::Save() { return Preferences::Flush(); }
bool EncryptedPrefs::SaveSoon() { return Preferences::FlushSoon(); }
