/*
 * Looks through a text for "1 " followed by a lower-case word and puts in the singular when the
 * table knows that word; words it doesn't know stay as they are.
 */
#include "Framework/Common/Singulars.h"

#include <algorithm>
#include <cstring>
#include <string_view>
#include <utility>

std::string WithSingulars(std::string text) {
  static constexpr std::pair<std::string_view, std::string_view> ofOne[]{
      {"coppers", "copper"},   {"years", "year"},
      {"times", "time"},       {"tries", "try"},
      {"levels", "level"},     {"steps", "step"},
      {"points", "point"},     {"eggs", "egg"},
      {"friends", "friend"},   {"skills", "skill"},
      {"inklings", "inkling"}, {"mentions", "mention"},
      {"seconds", "second"},   {"generations", "generation"},
      {"people", "person"},    {"fights", "fight"}};
  for (size_t at = text.find("1 "); at != text.npos; at = text.find("1 ", at + 1)) {
    // A digit or one of these signs before the 1 means that it only ends a longer number or a
    // range, so "21 years" and "0.1 seconds" keep their plural.
    if (at > 0 && (isdigit(static_cast<unsigned char>(text[at - 1])) || strchr(".,~-", text[at - 1]))) continue;
    // When the word ends the text the search gives npos, which min turns into the text's size.
    const size_t word = at + 2, end = std::min(text.size(), text.find_first_not_of("abcdefghijklmnopqrstuvwxyz", word));
    for (auto& [many, one] : ofOne)
      if (std::string_view(text).substr(word, end - word) == many) {
        text.replace(word, end - word, one);
        break;
      }
  }
  return text;
}
