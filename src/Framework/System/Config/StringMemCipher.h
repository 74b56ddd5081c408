// Writes numbers in other letters, so that nobody finds them by looking: in cells of tables, in memory, in one window.
#pragma once
#include <string>
#include <string_view>

class StringMemCipher {
 public:
  std::string Encrypt(std::string_view text) const { return Exchange(text, Source, Target); }
  std::string Decrypt(std::string_view text) const { return Exchange(text, Target, Source); }

  // A letter of one stands for the letter at the same place of the other; all others stay.
  std::string Source = "0123456789", Target;

 private:
  static std::string Exchange(std::string_view text, std::string_view from, std::string_view to) {
    std::string out(text);
    for (char& c : out)
      if (size_t at = from.find(c); at < to.size()) c = to[at];
    return out;
  }
};
