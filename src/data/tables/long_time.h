#pragma once
#include <algorithm>
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/fields/numbers.h"

namespace data {
// A duration in seconds. Content writes its unit, as in 22h, because hours are easily taken for seconds.
struct TimeSpan {
  TimeSpan(int64_t seconds = 0) : m_seconds(seconds) {}
  operator int64_t() const { return m_seconds; }

  static constexpr std::string_view form = "a time with its unit, such as 22h, 5d or 90s,";
  std::string print() const { return std::to_string(m_seconds) + "s"; }
  bool parse(std::string_view text) {
    constexpr std::array<std::pair<char, int64_t>, 4> units{{{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}}};
    const auto unit =
        std::ranges::find(units, text.empty() ? ' ' : text.back(), &std::pair<char, int64_t>::first);
    // Old downloaded tables have times in seconds without a unit.
    const bool isPlain = unit == units.end();
    int64_t amount = 0;
    if (!parseNumber(text.substr(0, text.size() - !isPlain), amount) || amount < 0 || amount > most)
      return false;
    m_seconds = amount * (isPlain ? 1 : unit->second);
    // Reject small numbers without a unit: they may be meant as hours.
    return !isPlain || amount == 0 || amount >= 60;
  }

 private:
  static constexpr int64_t most = 1e12;
  int64_t m_seconds;
};
}  // namespace data
