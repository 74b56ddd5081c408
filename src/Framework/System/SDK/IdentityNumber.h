// Numbers of identity cards, as GB 11643-1999 has them: region, date of birth, order and check digit; and the older
// ones of 15 digits, for people born in the last century.
#pragma once
#include <optional>
#include <string_view>

namespace IdentityNumber {
struct Birth {
  int year, month, day;
};
bool IsValid(std::string_view number);
std::optional<Birth> BirthOf(std::string_view number);  // none when it names no day
int AgeOf(const Birth& birth);                          // today
}  // namespace IdentityNumber
