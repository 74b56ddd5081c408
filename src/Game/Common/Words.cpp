/*
 * Turns numbers, qualities and grades into the words and colours that are shown. Many texts are
 * found by adding the number to a base id, so the texts of such a series must keep consecutive
 * ids. Colours come from small lists, and an index outside a list is moved to its nearest end.
 */
#include "Game/Common/Words.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"

namespace {
std::string Piece(const std::string& text, int i) { return i < 0 ? "" : C::Fields(text, ';').Text(i); }
}  // namespace

namespace GameUtil {
const std::array<Color, 5> TableColors{Color{1, 1, 0}, Color{0, 1, 1}, Color{0, 1, 0}, Color{1, 0, 0},
                                       Color{1, 165 / 255.0f, 0}};

// Grades 0 and 1 look the same on purpose of the list: both are white, and the colours part from
// grade 2 on.
const std::array<Color, 7> GradeColors{Color{1, 1, 1},
                                       Color{1, 1, 1},
                                       Color{4 / 255.0f, 1, 89 / 255.0f},
                                       Color{4 / 255.0f, 141 / 255.0f, 1},
                                       Color{1, 4 / 255.0f, 217 / 255.0f},
                                       Color{249 / 255.0f, 187 / 255.0f, 24 / 255.0f},
                                       Color{1, 0, 0}};

// The sign is put aside first and the size is held as a double, so even the smallest int64 has a
// positive size. With plus, 0 becomes "+0".
std::string BigNumText(int64_t value, int decimals, bool plus) {
  std::string sign = value < 0 ? "-" : plus ? "+" : "";
  double size = std::abs(static_cast<double>(value));
  if (size < 10000) return sign + std::to_string(static_cast<int>(size));
  // English counts in thousands, millions and billions, Chinese in ten thousands. There are no "1000.0K".
  if (Common::CurrentLanguage() == Language::English) {
    // The bound lies a little below the unit, so that rounding cannot fill the smaller one: 999960
    // passes 999950 and becomes "1.0M".
    for (auto [unit, letter] : {std::pair{1e9, "B"}, {1e6, "M"}})
      if (size >= unit * 0.99995) return sign + FixedText(size / unit, decimals) + letter;
    return sign + FixedText(size / 1000, decimals) + "K";
  }
  return size > 99999999 ? sign + FixedText(size / 1e8, decimals) + C::Text(3505)
                         : sign + FixedText(size / 1e4, decimals) + C::Text(3504);
}

std::string QualityName(int quality, bool colored) {
  std::string name = C::Text(3924 + quality);
  return colored ? QualityColor(quality, name) : name;
}

// Without a text this gives the bare colour name, and with one the text wrapped in a colour tag.
// ColorText does the same with a hex code.
std::string QualityColor(int quality, const std::string& text) {
  std::string name = QualityColorNames[std::clamp(quality, 0, 4)];
  return text.empty() ? name : "<color=" + name + ">" + text + "</color>";
}

std::string ColorText(int grade, const std::string& text) {
  std::string code = Common::ColorToHex(GradeColor(grade)) + "FF";
  return text.empty() ? code : "<color=#" + code + ">" + text + "</color>";
}

Color TableColor(int index) { return TableColors[std::clamp(index, 0, 4)]; }

Color GradeColor(int grade) {
  return GradeColors[static_cast<size_t>(std::clamp(grade, 0, static_cast<int>(GradeColors.size()) - 1))];
}
std::string StarText(int n) { return C::Text(3630 + n); }
std::string GradeChar(int i) { return std::string(CutChars(C::Text(4255), i, 1)); }
std::string NamePart(int i) { return Piece(C::Text(4237), i); }
}  // namespace GameUtil
