/*
 * Splits a cell in two stages: Entries cuts each word from Words into fields.
 */
#include "Game/Common/C.h"

namespace C {
Entry::Entry(std::string_view text, char separator) : fields_(Split(text, {&separator, 1})) {}

std::vector<std::string> Words(const Value& cell, char between) {
  const std::string text = cell.ToStr();
  std::vector<std::string> words;
  if (IsSet(text)) words = Split(text, {&between, 1});
  // "1;;2;" gives two words; fields inside an Entry keep their positions, even when empty.
  std::erase(words, "");
  return words;
}

std::vector<Entry> Entries(const Value& cell, char inside, char between) {
  std::vector<Entry> entries;
  for (auto& word : Words(cell, between)) entries.emplace_back(word, inside);
  return entries;
}
}  // namespace C
