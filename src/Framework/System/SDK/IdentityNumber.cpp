/*
 * Reads and checks the numbers of identity cards. BirthOf takes the date out of either length and
 * refuses one that is not in the calendar; IsValid builds on it and adds region, digits and check
 * letter. AgeOf counts full years up to today's local date.
 */
#include "Framework/System/SDK/IdentityNumber.h"

#include <chrono>

#include "Framework/Common/Common.h"

namespace {
constexpr size_t kOld = 15, kNew = 18;
// The x keeps a search from matching across two codes: "45" and "54" side by side would contain
// "55", which is not listed.
constexpr std::string_view kRegions =
    "11x22x35x44x53x12x23x36x45x54x13x31x37x46x61x14x32x41x50x62x15x33x42x51x63x21x34x43x52x64x65x71x81x82x91";

int Digit(char c) { return c - '0'; }

// ISO 7064, MOD 11-2.
char CheckLetter(std::string_view number) {
  constexpr int kWeights[] = {7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2};
  int sum = 0;
  for (size_t i = 0; i < std::size(kWeights); ++i) sum += Digit(number[i]) * kWeights[i];
  // The remainder is the place in this text: 0 gives '1', 2 gives 'X'.
  return "10X98765432"[sum % 11];
}
}  // namespace

std::optional<IdentityNumber::Birth> IdentityNumber::BirthOf(std::string_view number) {
  if (number.size() != kOld && number.size() != kNew) return {};
  const std::string day =
      number.size() == kOld ? "19" + std::string(number.substr(6, 6)) : std::string(number.substr(6, 8));
  // Must come before stoi, which throws on text that does not begin with a number.
  if (!Common::IsDigits(day)) return {};
  const Birth birth{std::stoi(day.substr(0, 4)), std::stoi(day.substr(4, 2)), std::stoi(day.substr(6))};
  const std::chrono::year_month_day date{std::chrono::year(birth.year), std::chrono::month(birth.month),
                                         std::chrono::day(birth.day)};
  return date.ok() && birth.year > 0 ? std::optional(birth) : std::nullopt;
}

bool IdentityNumber::IsValid(std::string_view number) {
  // BirthOf comes first because it settles the length, on which number[0] and the cuts below rely.
  if (!BirthOf(number) || number[0] == '0' || kRegions.find(number.substr(0, 2)) == kRegions.npos) return false;
  if (number.size() == kOld) return Common::IsDigits(number);
  return Common::IsDigits(number.substr(0, kNew - 1)) && std::toupper(number.back()) == CheckLetter(number);
}

int IdentityNumber::AgeOf(const Birth& birth) {
  const DateTime now = DateTime::Local(Common::UnixTime());
  const bool before = now.month < birth.month || (now.month == birth.month && now.day < birth.day);
  // `before` takes off the year not yet completed: born on 20 May 2006, one is 17 on 19 May 2024
  // and 18 the day after.
  return now.year - birth.year - before;
}
