/*
 * Rewrites simplified Chinese by a table that is read on first use. At each place the longest
 * known word is tried first, then the single character, and what is in neither stays as it is.
 * Convert remembers results by id; a text from Put is returned in the same way, whatever
 * simplified text comes with the id. The tables have no lock, so calls must not overlap on several
 * threads.
 */
#include "Framework/Common/LangTradition.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/OrderedMap.h"
#include "Engine/Platform/Assets.h"

namespace {
std::unordered_map<char32_t, char32_t> characters;
std::unordered_map<char32_t, std::vector<std::pair<std::string, std::string>>> words;  // by how they begin
OrderedMap<std::string> converted;

std::u32string Characters(std::string_view text) {
  std::u32string all;
  for (size_t at = 0; at < text.size();) all += NextChar(text, at);
  return all;
}
}  // namespace

// Three lines: simplified characters, the traditional ones in the same places, and others that become the same. Then,
// one a line, the words in which a character becomes another than it does by itself; the longest that fits counts.
void LangTradition::Init() {
  // After a failed read the map is still empty, so the next call tries again.
  if (!characters.empty()) return;
  auto lines = Split(Assets::Read("Resources/Text/tradition.txt").value_or(""), "\n");
  if (lines.size() < 3) return Log::Error("the table of traditional characters is missing");
  const std::u32string traditional = Characters(lines[1]);
  for (int line : {0, 2}) {
    const std::u32string simplified = Characters(lines[line]);
    // emplace keeps the first entry, so a character in both lines follows the first line.
    for (size_t i = 0; i < std::min(simplified.size(), traditional.size()); ++i)
      characters.emplace(simplified[i], traditional[i]);
  }
  for (size_t i = 3; i < lines.size(); ++i) {
    const auto word = Split(lines[i], " ");
    // Skips lines that are not a pair, such as an empty last one.
    if (word.size() == 2) words[Characters(word[0])[0]].emplace_back(word[0], word[1]);
  }
  // Longest first, so that the first match in ToTraditional is the longest.
  for (auto& [first, known] : words)
    std::ranges::stable_sort(known, std::greater(), [](auto& word) { return word.first.size(); });
}

std::string LangTradition::ToTraditional(std::string_view text) {
  Init();
  std::string traditional;
  for (size_t at = 0; at < text.size();) {
    // NextChar has moved on by the time a word is compared, so the comparison and the jump past
    // the word both count from here.
    const size_t begin = at;
    const char32_t c = NextChar(text, at);
    if (auto known = words.find(c); known != words.end()) {
      auto word =
          std::ranges::find_if(known->second, [&](auto& one) { return text.substr(begin).starts_with(one.first); });
      if (word != known->second.end()) {
        traditional += word->second;
        at = begin + word->first.size();
        continue;
      }
    }
    auto found = characters.find(c);
    AppendChar(traditional, found == characters.end() ? c : found->second);
  }
  return traditional;
}

std::string LangTradition::Convert(std::string_view id, std::string_view simplified) {
  if (const std::string* known = converted.Find(id)) return *known;
  // Not stored, so a text that comes later for this id is still converted.
  if (simplified.empty()) return "";
  return converted[id] = ToTraditional(simplified);
}

void LangTradition::Forget() { converted.Clear(); }
void LangTradition::Put(std::string_view id, std::string text) { converted[id] = std::move(text); }
