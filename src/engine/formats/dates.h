#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/formats/culture.h"

// A date and time of day as people write them. To store or compare times, use seconds since 1970.
struct Date {
  int year = 1970, month = 1, day = 1;
  int hour = 0, minute = 0, second = 0, millisecond = 0;
  int weekday = 4;  // 0: Sunday, 6: Saturday
};
double systemTime();             // now, in seconds since 1970, by the device's clock
Date localDate(double seconds);  // the date in the device's time zone

// Converts between UTC dates and seconds since 1970.
namespace TimeUtil {
Date ToDateTime(double seconds);
double ToEpochTimestamp(const Date&);
}  // namespace TimeUtil

// Returns a date in a format such as "yyyy-MM-dd HH:mm:ss.fff" or, with AM or PM, "dd-MMM-yy hh:mmtt".
std::string formatDate(const Date&, std::string_view format, const Culture& = english);
// Returns the seconds since 1970 for a UTC date such as "2026-12-23" or "2026-12-23T18:30:05.250Z"; none for
// other texts.
std::optional<double> readDate(std::string_view);

// Converts seconds since 1970 to steps of 100 nanoseconds since 1601. fromFileTime() converts them back.
int64_t toFileTime(double seconds);
double fromFileTime(int64_t);

// A span of time as countdowns show it. Fractions of a second are cut off, not rounded.
struct TimeParts {
  int64_t days;
  int hours, minutes, seconds;
};
TimeParts splitDuration(double seconds);
