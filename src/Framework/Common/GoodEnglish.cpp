/*
 * Mends an English text in place after values have been filled in. The first pass turns listed
 * plurals into singulars after a lone 1; the second makes "The" small inside a sentence, looking
 * past markup in angle brackets.
 */
#include "Framework/Common/GoodEnglish.h"

#include <algorithm>
#include <cstring>
#include <string_view>
#include <utility>

namespace {
void UseSingulars(std::string& text) {
  static constexpr std::pair<std::string_view, std::string_view> ofOne[]{
      {"coppers", "copper"},   {"years", "year"},
      {"times", "time"},       {"tries", "try"},
      {"levels", "level"},     {"steps", "step"},
      {"points", "point"},     {"eggs", "egg"},
      {"friends", "friend"},   {"skills", "skill"},
      {"inklings", "inkling"}, {"mentions", "mention"},
      {"seconds", "second"},   {"generations", "generation"},
      {"people", "person"},    {"journeys", "journey"},
      {"lives", "life"},       {"others", "other"},
      {"kinds", "kind"},       {"fates", "fate"},
      {"goods", "thing"},      {"measures", "measure"},
      {"bundles", "bundle"},   {"packets", "packet"},
      {"jars", "jar"},         {"sheets", "sheet"},
      {"pairs", "pair"},       {"fights", "fight"}};
  for (size_t at = text.find("1 "); at != text.npos; at = text.find("1 ", at + 1)) {
    // Here the 1 is the end of another number, as in "21 steps", "0.1 years" or "-1 points", and
    // the plural stays.
    if (at > 0 && (isdigit(static_cast<unsigned char>(text[at - 1])) || strchr(".,~-", text[at - 1]))) continue;
    constexpr std::string_view kMore = "more ";  // "1 more journey"
    const size_t word = at + 2 + (std::string_view(text).substr(at + 2).starts_with(kMore) ? kMore.size() : 0);
    // At the end of the text the search gives npos, which min turns into the size. The whole run
    // of small letters must match, so "stepsons" is not taken for "steps".
    const size_t end = std::min(text.size(), text.find_first_not_of("abcdefghijklmnopqrstuvwxyz", word));
    for (auto& [many, one] : ofOne)
      if (std::string_view(text).substr(word, end - word) == many) {
        text.replace(word, end - word, one);
        break;
      }
  }
}

// Where the markup before a place begins.
size_t BeforeTags(const std::string& text, size_t at) {
  // Steps over tags that stand directly side by side: for "<b><i>The" it ends at "<b>". A ">"
  // without a "<" stops it.
  while (at > 0 && text[at - 1] == '>') {
    const size_t open = text.rfind('<', at - 1);
    if (open == text.npos) break;
    at = open;
  }
  return at;
}

// Inside a sentence, where a small letter comes before it.
void LowerArticles(std::string& text) {
  for (size_t at = text.find("The "); at != text.npos; at = text.find("The ", at + 1)) {
    size_t before = BeforeTags(text, at);
    // Markup may stand on both sides of the space. "from <b>The Weir" gets a small letter, but
    // after "Hello." or at the start of the text the capital stays.
    if (before == 0 || text[before - 1] != ' ') continue;
    before = BeforeTags(text, before - 1);
    if (before > 0 && islower(static_cast<unsigned char>(text[before - 1]))) text[at] = 't';
  }
}
}  // namespace

std::string GoodEnglish(std::string text) {
  UseSingulars(text);
  LowerArticles(text);
  return text;
}
