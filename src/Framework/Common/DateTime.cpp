#include "Framework/Common/DateTime.h"

#include <time.h>

#include "Engine/Core/Texts.h"

namespace {
DateTime From(const tm& t) {
  return {t.tm_year + 1900, t.tm_mon + 1, t.tm_mday, t.tm_hour, t.tm_min, t.tm_sec, t.tm_yday + 1};
}
std::string Digits(int number, size_t width) {
  std::string text = std::to_string(number);
  return text.size() < width ? std::string(width - text.size(), '0') + text : text;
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
  return timegm(&t);
}

std::string DateTime::ToText(std::string_view pattern) const {
  std::string text(pattern);
  text = Replace(text, "yyyy", Digits(year, 4));
  text = Replace(text, "MM", Digits(month, 2));
  text = Replace(text, "dd", Digits(day, 2));
  text = Replace(text, "HH", Digits(hour, 2));
  text = Replace(text, "mm", Digits(minute, 2));
  return Replace(text, "ss", Digits(second, 2));
}
