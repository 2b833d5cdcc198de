#include "engine/formats/dates.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>

namespace {
constexpr double fileTimeStart = -11644473600;  // the start of 1601, in seconds since 1970

template <auto split>
Date date(double seconds) {
  // Limit in seconds before or after 1970 (until the year 8307), because servers can send any number.
  static constexpr double farthest = 2e11;
  const int64_t milliseconds = std::llround(std::clamp(seconds, -farthest, farthest) * 1000);
  const int64_t part = (milliseconds % 1000 + 1000) % 1000;
  const time_t whole = (milliseconds - part) / 1000;
  std::tm named{};
  split(&whole, &named);
  return {named.tm_year + 1900, named.tm_mon + 1, named.tm_mday,          named.tm_hour,
          named.tm_min,         named.tm_sec,     static_cast<int>(part), named.tm_wday};
}

std::string padded(int number, int digits) {
  char text[16];
  std::snprintf(text, sizeof text, "%0*d", digits, number);
  return text;
}

std::string part(const Date& date, char letter, int count, const Culture& culture) {
  switch (letter) {
    case 'y': return padded(count < 3 ? date.year % 100 : date.year, count);
    case 'M':
      if (count < 3) return padded(date.month, count);
      return culture.months.at(date.month - 1);
    case 'd': return padded(date.day, count);
    case 'H': return padded(date.hour, count);
    case 'h': return padded((date.hour + 11) % 12 + 1, count);
    case 'm': return padded(date.minute, count);
    case 's': return padded(date.second, count);
    case 'f': return (padded(date.millisecond, 3) + std::string(count, '0')).substr(0, count);
    case 't': return date.hour < 12 ? culture.morning : culture.afternoon;
    default: return std::string(count, letter);
  }
}
}  // namespace

double systemTime() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

Date TimeUtil::ToDateTime(double seconds) { return date<gmtime_r>(seconds); }
Date localDate(double seconds) { return date<localtime_r>(seconds); }

double TimeUtil::ToEpochTimestamp(const Date& date) {
  using namespace std::chrono;
  const sys_days day = year(date.year) / month(date.month) / date.day;
  return static_cast<double>(day.time_since_epoch().count()) * 86400 + date.hour * 3600 + date.minute * 60 +
         date.second + date.millisecond / 1000.0;
}

std::string formatDate(const Date& date, std::string_view format, const Culture& culture) {
  std::string text;
  while (!format.empty()) {
    const size_t count = std::min(format.find_first_not_of(format[0]), format.size());
    text += part(date, format[0], static_cast<int>(count), culture);
    format.remove_prefix(count);
  }
  return text;
}

std::optional<double> readDate(std::string_view text) {
  Date date;
  double seconds = 0;
  int day = 0, minute = 0, second = 0;
  char between = ' ';
  const std::string whole(text.substr(0, text.size() - text.ends_with('Z')));
  std::sscanf(whole.c_str(), "%4d-%2d-%2d%n%c%2d:%2d%n:%lf%n", &date.year, &date.month, &date.day, &day,
              &between, &date.hour, &date.minute, &minute, &seconds, &second);
  const auto end = static_cast<int>(whole.size());
  const bool complete =
      day > 0 && (day == end || minute == end || second == end) && (between == ' ' || between == 'T');
  const auto named = std::chrono::year(date.year) / date.month / date.day;
  if (!complete || !named.ok() || date.hour < 0 || date.hour > 23 || date.minute < 0 || date.minute > 59 ||
      !(seconds >= 0 && seconds < 60)) {
    return std::nullopt;
  }
  return TimeUtil::ToEpochTimestamp(date) + seconds;
}

int64_t toFileTime(double seconds) { return std::llround((seconds - fileTimeStart) * 1e7); }
double fromFileTime(int64_t time) { return static_cast<double>(time) / 1e7 + fileTimeStart; }

TimeParts splitDuration(double seconds) {
  const auto whole = static_cast<int64_t>(seconds);
  return {whole / 86400, static_cast<int>(whole / 3600 % 24), static_cast<int>(whole / 60 % 60),
          static_cast<int>(whole % 60)};
}
