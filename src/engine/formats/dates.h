#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/formats/culture.h"

// A moment as people name it. Moments themselves are seconds since 1970 in UTC.
struct Date {
  int year = 1970, month = 1, day = 1;
  int hour = 0, minute = 0, second = 0, millisecond = 0;
  int weekday = 4;  // from Sunday, 0
};
double systemTime();  // the moment that the device takes for now
Date utcDate(double seconds);
Date localDate(double seconds);
double fromUtc(const Date&);

// A picture such as "dd-MMM-yy hh:mmtt" or "yyyy-MM-dd HH:mm:ss.fff": H is the hour of 24, h that of 12, tt
// morning or afternoon, MMM the month's short name. Other letters stand for themselves.
std::string formatDate(const Date&, std::string_view picture, const Culture& = english);
// "2026-12-23", "2026-12-23 18:30" or "2026-12-23T18:30:05.250Z", all in UTC. None if it is no date.
std::optional<double> readDate(std::string_view);

// In steps of 100 nanoseconds since 1601.
int64_t toFileTime(double seconds);
double fromFileTime(int64_t);

// A span of time in the parts that countdowns show, each cut off and not rounded.
struct TimeParts {
  int64_t days;
  int hours, minutes, seconds;
};
TimeParts timeParts(double seconds);
