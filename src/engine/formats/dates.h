#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/formats/culture.h"

// A date and time of day. To store or compare times, use seconds since 1970.
struct Date {
  int year = 1970, month = 1, day = 1;
  int hour = 0, minute = 0, second = 0, millisecond = 0;
  int weekday = 4;  // 0: Sunday, 6: Saturday
};
double systemTime();  // now, in seconds since 1970, by the device's clock
Date utcDate(double seconds);
Date localDate(double seconds);
double fromUtc(const Date&);

// Returns the date in a format such as "yyyy-MM-dd HH:mm".
std::string formatDate(const Date&, std::string_view format, const Culture& = english);
// Reads a UTC date such as "2026-12-23 18:30" as seconds since 1970.
std::optional<double> readDate(std::string_view);

// Converts seconds since 1970 to units of 100 nanoseconds since 1601.
int64_t toFileTime(double seconds);
double fromFileTime(int64_t);

// A duration as countdowns show it, without fractions of a second.
struct TimeParts {
  int64_t days;
  int hours, minutes, seconds;
};
TimeParts splitDuration(double seconds);
