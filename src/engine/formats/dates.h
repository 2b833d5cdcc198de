#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/formats/culture.h"

// A date and time of day as people write them. Everywhere else a moment is a number: seconds since 1970 in
// UTC.
struct Date {
  int year = 1970, month = 1, day = 1;
  int hour = 0, minute = 0, second = 0, millisecond = 0;
  int weekday = 4;  // 0: Sunday, 6: Saturday
};
double systemTime();  // now, in seconds since 1970, by the device's clock
Date utcDate(double seconds);
Date localDate(double seconds);
double fromUtc(const Date&);

// Returns a date as text in a format such as "dd-MMM-yy hh:mmtt" or "yyyy-MM-dd HH:mm:ss.fff". HH is the hour
// from 0 to 23, hh from 1 to 12 with tt for AM or PM.
std::string formatDate(const Date&, std::string_view format, const Culture& = english);
// Returns the seconds since 1970 for a date such as "2026-12-23", "2026-12-23 18:30" or
// "2026-12-23T18:30:05.250Z", all in UTC. Returns none if the text is no date.
std::optional<double> readDate(std::string_view);

// Converts seconds since 1970 to steps of 100 nanoseconds since 1601. fromFileTime() converts them back.
int64_t toFileTime(double seconds);
double fromFileTime(int64_t);

// A span of time in days, hours, minutes and seconds, as countdowns show it. Fractions of a second are cut
// off, not rounded.
struct TimeParts {
  int64_t days;
  int hours, minutes, seconds;
};
TimeParts timeParts(double seconds);
