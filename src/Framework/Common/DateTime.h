// A date with its time of day.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

struct DateTime {
  int year = 1970, month = 1, day = 1, hour = 0, minute = 0, second = 0;
  int dayOfYear = 1;

  // From seconds since 1970: as it reads in UTC, or on this computer's clock.
  static DateTime Utc(int64_t seconds);
  static DateTime Local(int64_t seconds);
  // Seconds since 1970 if this were UTC.
  int64_t Seconds() const;
  DateTime ToLocal() const { return Local(Seconds()); }
  // With yyyy, MM, dd, HH, mm and ss in the pattern.
  std::string ToText(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;

  friend bool operator==(const DateTime&, const DateTime&) = default;
};
