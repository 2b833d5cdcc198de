#include "data/localisation/time_formatter.h"

#include <cmath>

#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "engine/formats/dates.h"
#include "engine/formats/numbers.h"

namespace TimeFormatter {
using data::L, data::localisation;

namespace {
std::string TimeFormat(double time, int precision, bool useShort) {
  const double all = time > 0 ? std::min(time, 1e12) : 0, fine = std::pow(10, precision);
  const auto [days, hours, minutes, _] = splitDuration(all);
  const double seconds = std::trunc(std::fmod(all, 60) * fine) / fine;
  // Returns a number with its unit, followed by a space.
  const auto whole = [](int64_t number, std::string_view unit) {
    return std::to_string(number) + L(unit) + " ";
  };
  if (days > 0) return whole(days, "UNIT_DAYS_SHORT") + whole(hours, "UNIT_HOURS_SHORT");
  if (hours > 0) {
    return useShort ? whole(hours, "UNIT_HOURS_SHORT") + whole(minutes, "UNIT_MINUTES_SHORT")
                    : whole(hours, "UNIT_HOURS_LONG") + whole(minutes, "UNIT_MINUTES_LONG");
  }
  const std::string rest = formatNumber(seconds, "N" + std::to_string(precision));
  if (minutes > 0) return whole(minutes, "UNIT_MINUTES_SHORT") + rest + L("UNIT_SECONDS_SHORT");
  return rest + L(useShort ? "UNIT_SECONDS_SHORT" : "UNIT_SECONDS_LONG");
}
}  // namespace

std::string TimeToString(double time, int precision) { return TimeFormat(time, precision, true); }
std::string TimeToStringLong(double time, int precision) { return TimeFormat(time, precision, false); }
std::string localDateTimeToString(double utc) {
  const Culture& culture = localisation().culture();
  return formatDate(localDate(utc), "dd-MMM-yy hh:mmtt", culture);
}
}  // namespace TimeFormatter
