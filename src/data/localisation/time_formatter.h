#pragma once
#include <string>

// Writes durations and dates in the player's language.
namespace TimeFormatter {
// Returns a duration such as "4min 5sec". From one hour on, a space follows: "2h 5min ". `precision`:
// decimals of the seconds.
std::string TimeToString(double seconds, int precision = 0);
// Like TimeToString(), but writes full units below a minute, and from an hour to a day: "2hours 5minutes ".
// Only tests use it.
std::string TimeToStringLong(double seconds, int precision = 0);
// Returns a date and time in the player's time zone and language: "22 Dec 2026, 04:26 AM". `utc` is in
// seconds since 1970.
std::string localDateTimeToString(double utc);
}  // namespace TimeFormatter
