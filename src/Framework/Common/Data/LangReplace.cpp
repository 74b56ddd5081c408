/*
 * Keeps the player's texts in one ordered map and moves them through two formats: a JSON object in
 * the encrypted preferences for Load and Save, and compressed lines of id=text in Base64 for
 * Export and Import. What enters the map passes through Put on each of these ways, so its rules
 * hold wherever a text comes from. Import changes memory only; a Save must follow for the texts to
 * be stored and announced.
 */
#include "Framework/Common/Data/LangReplace.h"

#include <zlib.h>

#include "Engine/Core/Json.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/Common/Data/EncryptedPrefs.h"

namespace {
constexpr std::string_view PrefKey = "lang_rep";
constexpr std::string_view kBreak = "\r";  // within a text of a code, whose lines are texts
constexpr size_t kLongestCode = 4 << 20;   // unpacked; all texts of the game together are shorter

std::string Pack(std::string_view text) {
  // The size goes in as the room there is, here zlib's upper bound, and comes back as the length
  // used.
  uLongf size = compressBound(text.size());
  std::string packed(size, 0);
  compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()), text.size());
  packed.resize(size);
  return packed;
}

std::string Unpack(std::string_view packed) {
  // The packed bytes do not tell their unpacked length, so the whole limit is set aside first and
  // cut down afterwards.
  uLongf size = kLongestCode;
  std::string text(size, 0);
  if (uncompress(reinterpret_cast<Bytef*>(text.data()), &size, reinterpret_cast<const Bytef*>(packed.data()),
                 packed.size()) != Z_OK)
    throw std::runtime_error("the code is damaged or too long");
  text.resize(size);
  return text;
}

// Texts of the tables may run scripts, "{$...}"; those that a player pastes from somewhere may not.
void Put(OrderedMap<std::string>& replaces, std::string_view id, std::string text) {
  // The position stays on the brace after a removal, so "{$$x}" is found twice and ends as "{x}".
  for (size_t at = 0; (at = text.find("{$", at)) != text.npos;) text.erase(at + 1, 1);
  if (text.empty())
    replaces.Remove(id);
  else
    replaces[id] = std::move(text);
}
}  // namespace

void LangReplace::SetReplace(std::string_view id, std::string_view value, bool save) {
  Put(replaces_, id, std::string(value));
  if (save) Save();
}

void LangReplace::Load() {
  std::string text = EncryptedPrefs::GetString(PrefKey);
  if (text.empty()) return replaces_.Clear();
  auto stored = Json::ParseObject(text, PrefKey);
  // The map is cleared only after the parse, so stored text that cannot be read leaves the present
  // texts alone.
  if (!stored) return;
  replaces_.Clear();
  for (auto [id, value] : stored->Each()) Put(replaces_, id, value.ToStr());
}

void LangReplace::Save() const {
  auto stored = Make<JsonObject>();
  for (auto [id, text] : replaces_.Each()) stored->Set(id, text);
  // An empty map is stored as an empty text, which Load takes as no replacements.
  EncryptedPrefs::SetString(PrefKey, replaces_.Empty() ? "" : Json::Write(stored));
  Common::Emit("common.change.lang", {Common::CurrentLanguage()});
}

std::string LangReplace::Export() const {
  std::vector<std::string> lines;
  // A line break in a text would end its line here, so it travels as "\r" and Import turns it
  // back.
  for (auto [id, text] : replaces_.Each()) lines.push_back(id.Str() + "=" + Replace(text, "\n", kBreak));
  return lines.empty() ? "" : CryptoUtility::ToBase64(Pack(Join("\n", lines)));
}

void LangReplace::Import(std::string_view code) {
  if (code.empty()) return;
  OrderedMap<std::string> imported;
  for (std::string_view line : Split(Unpack(CryptoUtility::FromBase64(code)), "\n")) {
    // The first "=" divides, so the text may hold more of them: "a=b=c" is the text "b=c" for the
    // id "a".
    size_t equals = line.find('=');
    if (equals == line.npos) throw std::runtime_error("a line without \"=\" in the code");
    Put(imported, line.substr(0, equals), Replace(line.substr(equals + 1), kBreak, "\n"));
  }
  // Reached only when every line was read; a failure before this leaves the old map whole.
  replaces_ = std::move(imported);
}
