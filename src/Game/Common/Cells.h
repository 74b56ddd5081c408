// Table cells that hold more than one value, and their one reader. The little languages:
//
//   "100001;100002"        a list                               C::Words(cell)
//   "0.7;0.9"              of numbers                           C::Numbers(cell)
//   "3001-2;3002"          things, and how many                 C::Entries(cell, '-')
//   "16001=-1;6001"        the same where numbers have signs    C::Entries(cell, '=')
//   "atk 0.9;hit 1.0"      properties and their factors         C::Entries(cell, ' ')
//   "hp;-10;1 atk;50"      effects: property, amount, 1 for %   C::Entries(cell, ';', ' ')
//   "3;1"                  one thing with several sides         C::Fields(cell, ';')
//
// A cell that is empty or "0" says nothing: it has no words, numbers or entries.
#pragma once
#include <string>
#include <vector>

#include "Engine/Core/Value.h"

namespace C {
// The fields of one entry. A field that is missing reads as what is given for it.
class Entry {
 public:
  Entry(std::string_view text, char separator);
  size_t Size() const { return fields_.size(); }
  bool Has(size_t i) const { return i < Size() && !fields_[i].empty(); }
  std::string Text(size_t i, const std::string& missing = "") const { return i < Size() ? fields_[i] : missing; }
  int Int(size_t i, int missing = 0) const { return i < Size() ? Value(fields_[i]).ToInt() : missing; }
  float Float(size_t i, float missing = 0) const { return i < Size() ? Value(fields_[i]).ToFloat() : missing; }

 private:
  std::vector<std::string> fields_;
};

std::vector<std::string> Words(const Value& cell, char between = ';');
template <class T = float>
std::vector<T> Numbers(const Value& cell, char between = ';') {
  std::vector<T> numbers;
  for (auto& word : Words(cell, between))
    if constexpr (std::is_integral_v<T>)
      numbers.push_back(Value(word).ToInt());
    else
      numbers.push_back(Value(word).ToFloat());
  return numbers;
}
std::vector<Entry> Entries(const Value& cell, char inside, char between = ';');
inline Entry Fields(const Value& cell, char inside) { return {cell.ToStr(), inside}; }
}  // namespace C
