/*
 * Converts between seconds since 1970 and calendar fields by way of the C library's tm.
 */
#include "Framework/Common/DateTime.h"

#include <time.h>

#include "Framework/Common/Common.h"

namespace {
DateTime From(const tm& t) {
  // tm counts years from 1900 and both months and days of the year from 0, so 124, 0 and 0 become
  // 2024, 1 and 1.
  return {t.tm_year + 1900, t.tm_mon + 1, t.tm_mday, t.tm_hour, t.tm_min, t.tm_sec, t.tm_yday + 1};
}
}  // namespace

DateTime DateTime::Utc(int64_t seconds) {
  time_t at = seconds;
  tm t{};
  gmtime_r(&at, &t);
  return From(t);
}

DateTime DateTime::Local(int64_t seconds) {
  time_t at = seconds;
  tm t{};
  localtime_r(&at, &t);
  return From(t);
}

int64_t DateTime::Seconds() const {
  tm t{};
  t.tm_year = year - 1900;
  t.tm_mon = month - 1;
  t.tm_mday = day;
  t.tm_hour = hour;
  t.tm_min = minute;
  t.tm_sec = second;
  // Fields out of range carry over, so January 32 counts as February 1. dayOfYear plays no part.
  return timegm(&t);
}

std::string DateTime::ToText(std::string_view pattern) const {
  std::string text(pattern);
  // Case tells months, MM, from minutes, mm.
  text = Replace(text, "yyyy", Common::PadLeft(year, 4));
  text = Replace(text, "MM", Common::PadLeft(month, 2));
  text = Replace(text, "dd", Common::PadLeft(day, 2));
  text = Replace(text, "HH", Common::PadLeft(hour, 2));
  text = Replace(text, "mm", Common::PadLeft(minute, 2));
  return Replace(text, "ss", Common::PadLeft(second, 2));
}
