#include "platform/storage/decimal.h"

#include <algorithm>
#include <utility>

#include "engine/fields/numbers.h"
#include "engine/formats/dates.h"

namespace platform {
namespace {
using Digits = unsigned __int128;
constexpr Digits largestDigits = (Digits{1} << 96) - 1;
constexpr int maxDecimalPlaces = 28;

// Steps of 100 ns from the year 1 to the year 1601, in which file times begin.
constexpr int64_t yearOneToFileTime = 504'911'232'000'000'000;
constexpr uint64_t ticks = (uint64_t{1} << 62) - 1, utc = uint64_t{1} << 62;
}  // namespace

std::optional<Decimal> Decimal::read(std::string_view text) {
  const bool negative = text.starts_with('-');
  text.remove_prefix(negative);
  int exponent = 0;
  if (const size_t e = text.find_first_of("eE"); e != text.npos) {
    const size_t from = e + (text.substr(e + 1).starts_with('+') ? 2 : 1);
    if (!parseNumber(text.substr(from), exponent)) return {};
    text = text.substr(0, e);
  }
  Digits digits = 0;
  int decimalPlaces = 0;
  bool any = false, point = false;
  for (const char c : text) {
    if (c == '.' && !std::exchange(point, true)) continue;
    if (c < '0' || c > '9') return {};
    any = true;
    const Digits longer = digits * 10 + (c - '0');
    if (longer > largestDigits && !point) return {};
    if (longer > largestDigits || decimalPlaces == maxDecimalPlaces)
      continue;  // ignore decimal places that do not fit
    digits = longer;
    decimalPlaces += point;
  }
  if (!any) return {};
  decimalPlaces -= std::clamp(exponent, -100, 100);
  for (; decimalPlaces < 0; ++decimalPlaces) {
    if ((digits *= 10) > largestDigits) return {};
  }
  for (; decimalPlaces > maxDecimalPlaces; --decimalPlaces) digits /= 10;
  return Decimal{uint32_t(digits), uint32_t(digits >> 32), uint32_t(digits >> 64),
                 uint32_t(decimalPlaces) << 16 | uint32_t{negative} << 31};
}

std::string Decimal::text() const {
  std::string text;
  for (Digits rest = digits(); rest > 0 || int(text.size()) <= decimalPlaces(); rest /= 10)
    text += static_cast<char>('0' + int(rest % 10));
  if (decimalPlaces() > 0) text.insert(decimalPlaces(), 1, '.');
  if (negative()) text += '-';
  std::ranges::reverse(text);
  return text;
}

__int128 Decimal::rounded() const {
  Digits one = 1;
  for (int i = 0; i < std::min(decimalPlaces(), 38); ++i) one *= 10;
  __int128 whole = digits() / one;
  const Digits rest = digits() % one;
  if (2 * rest > one || (2 * rest == one && whole % 2 == 1)) ++whole;
  return negative() ? -whole : whole;
}

std::optional<DateTime> DateTime::read(std::string_view text) {
  const auto seconds = readDate(text);
  if (!seconds) return {};
  return DateTime{(uint64_t(toFileTime(*seconds) + yearOneToFileTime) & ticks) | utc};
}

std::string DateTime::text() const {
  const double seconds = fromFileTime(int64_t(ticksAndKind & ticks) - yearOneToFileTime);
  return formatDate(TimeUtil::ToDateTime(seconds), "yyyy-MM-dd HH:mm:ss");
}
}  // namespace platform
