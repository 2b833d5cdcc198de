#include "engine/formats/numbers.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>

#include "engine/formats/json.h"

Number::Number(float n) : Number(*Json(n).number()) {}

namespace {
// A number as decimal digits: its value is 0.digits × 10^point. The digits have no zeros at either end.
struct Decimal {
  bool negative = false;
  std::string digits;
  int point = 0;

  bool isZero() const { return digits.empty(); }
  char digit(int place) const {  // `place` 0 is the first digit behind the decimal point
    const int i = point + place;
    return i >= 0 && i < static_cast<int>(digits.size()) ? digits[i] : '0';
  }
  void round(int places) {
    const int kept = point + places;
    if (kept >= static_cast<int>(digits.size())) return;
    const bool up = kept >= 0 && digits[kept] >= '5';
    digits.resize(std::max(kept, 0));
    if (up) {
      while (!digits.empty() && digits.back() == '9') digits.pop_back();
      if (digits.empty()) {
        digits = "1";
        ++point;
      } else {
        ++digits.back();
      }
    }
    trimZeros();
  }
  void trimZeros() {
    while (!digits.empty() && digits.back() == '0') digits.pop_back();
    if (digits.empty()) negative = false;
  }
};

Decimal decimal(Number number, bool exact) {
  Decimal result;
  if (number.whole) {
    result.negative = number.integer < 0;
    result.digits = std::to_string(number.integer).substr(result.negative);
    result.point = static_cast<int>(result.digits.size());
  } else {
    // Use 15 digits unless `exact`: with more of them, 0.1 + 0.2 would be shown as 0.30000000000000004.
    char text[32];
    const auto kind = std::chars_format::scientific;
    const auto end = exact ? std::to_chars(text, std::end(text), std::abs(number.real), kind)
                           : std::to_chars(text, std::end(text), std::abs(number.real), kind, 14);
    const std::string_view all(text, end.ptr - text);
    const size_t e = all.find('e');
    result.negative = number.real < 0;
    result.digits = all.substr(0, e);
    std::erase(result.digits, '.');
    result.point = std::atoi(std::string(all.substr(e + 1)).c_str()) + 1;
    if (number.real == 0) result.digits.clear();
  }
  result.trimZeros();
  if (result.isZero()) result.point = 0;
  return result;
}

std::string wholePart(const Decimal& number, int least, std::string_view group) {
  std::string text;
  const int count = std::max({number.isZero() ? 0 : number.point, least, 0});
  for (int place = -count; place < 0; ++place) {
    text += number.digit(place);
    if (place < -1 && (place + 1) % 3 == 0) text += group;
  }
  return text;
}

std::string fixed(Decimal number, int places, std::string_view group, const Culture& culture) {
  number.round(places);
  std::string text = (number.negative ? "-" : "") + wholePart(number, 1, group);
  if (places > 0) text += culture.decimal;
  for (int place = 0; place < places; ++place) text += number.digit(place);
  return text;
}

std::string scientific(Decimal number, int places, char letter, int exponentDigits, const Culture& culture) {
  number.round(places + 1 - number.point);
  const int exponent = number.isZero() ? 0 : number.point - 1;
  number.point = 1;
  char tail[16];
  std::snprintf(tail, sizeof tail, "%c%c%0*d", letter, exponent < 0 ? '-' : '+', exponentDigits,
                std::abs(exponent));
  return fixed(number, places, {}, culture) + tail;
}

std::string general(const Decimal& number, bool whole, const Culture& culture) {
  const int digits = static_cast<int>(number.digits.size());
  if (!whole && (number.point > 15 || number.point < -3))
    return scientific(number, digits - 1, 'E', 2, culture);
  return fixed(number, std::max(digits - number.point, 0), {}, culture);
}

// The parts of a format such as "+#,##0.0# m".
struct Picture {
  std::string_view before, after;  // what stands around the digits, such as "+" and " m"
  int least = 0;                   // fewest digits before the point; a shorter number gets zeros in front
  int places = 0, minPlaces = 0;   // most and fewest digits after the decimal point
  bool hasDigits = false, grouped = false;

  explicit Picture(std::string_view text) {
    const size_t first = text.find_first_of("#0."), last = text.find_last_of("#0.");
    before = text.substr(0, first);
    if (first == text.npos) return;
    hasDigits = true;
    after = text.substr(last + 1);
    bool behindPoint = false;
    for (const char c : text.substr(first, last + 1 - first)) {
      if (c == '.')
        behindPoint = true;
      else if (c == ',')
        grouped = true;
      else if (behindPoint && ++places && c == '0')
        minPlaces = places;
      else if (!behindPoint && (c == '0' || least))
        ++least;
    }
  }
};

// A format can have three parts, "positive;negative;zero". Returns the part with this index; the first if it
// is missing.
std::string_view partOfFormat(std::string_view format, size_t index) {
  size_t start = 0;
  for (size_t i = 0; i < index; ++i) {
    start = format.find(';', start) + 1;
    if (!start) break;
  }
  return format.substr(start, format.find(';', start) - start);
}

// Formats a number with a pattern such as "#,0.0": 0 is a digit, # a digit that can be missing, and the comma
// separates thousands.
std::string inPattern(Decimal number, std::string_view text, const Culture& culture) {
  Picture format(partOfFormat(text, number.isZero() ? 2 : number.negative));
  const bool ownSign = text.find(';') != text.npos;
  if (!number.isZero()) {
    number.round(format.places);
    if (number.isZero()) format = Picture(partOfFormat(text, 2));
  }
  std::string result = number.negative && !ownSign ? "-" : "";
  result += format.before;
  if (!format.hasDigits) return result;
  result += wholePart(number, format.least, format.grouped ? std::string_view(culture.group) : "");
  std::string behind;
  for (int place = 0; place < format.places; ++place) behind += number.digit(place);
  while (static_cast<int>(behind.size()) > format.minPlaces && behind.back() == '0') behind.pop_back();
  if (!behind.empty()) result += culture.decimal + behind;
  return result.append(format.after);
}

std::string hexadecimal(Number number, int least, bool capitals) {
  constexpr double most = 9.2e18;  // about the largest number that fits into an int64_t
  const double real = std::isnan(number.real) ? 0 : std::clamp(number.real, -most, most);
  const auto value =
      static_cast<unsigned long long>(number.whole ? number.integer : static_cast<int64_t>(real));
  char text[80];
  std::snprintf(text, sizeof text, capitals ? "%0*llX" : "%0*llx", std::min(least, 64), value);
  return text;
}
}  // namespace

std::string formatNumber(Number number, std::string_view format, const Culture& culture) {
  if (!number.whole && !std::isfinite(number.real)) {
    return std::isnan(number.real) ? "NaN" : number.real < 0 ? "-Infinity" : "Infinity";
  }
  const char letter = format.empty() ? 'G' : format[0];
  int digits = -1;
  const char* end = format.data() + format.size();
  const bool standard = std::isalpha(static_cast<unsigned char>(letter)) &&
                        (format.size() < 2 || std::from_chars(format.data() + 1, end, digits).ptr == end);
  const Decimal value = decimal(number, letter == 'R' || letter == 'r');
  if (standard && digits < 100) {
    switch (letter) {
      case 'G':
      case 'g':
      case 'R':
      // Fractions in `value` are exact for the format R, and rounded to 15 digits for G.
      case 'r': return general(value, number.whole, culture);
      case 'N':
      // The format N1 turns 1234 into 1,234.0.
      case 'n': return fixed(value, digits < 0 ? 2 : digits, culture.group, culture);
      case 'F':
      case 'f': return fixed(value, digits < 0 ? 2 : digits, {}, culture);  // F1 turns 1234 into 1234.0
      case 'E':
      case 'e':
        // The format e1 turns 12 into 1.2e+001.
        return scientific(value, digits < 0 ? 6 : digits, letter, 3, culture);
      case 'D':
      // The format D6 turns 1234 into 001234.
      case 'd': return (value.negative ? "-" : "") + wholePart(value, std::max(digits, 1), {});
      case 'X':
      case 'x': return hexadecimal(number, std::max(digits, 1), letter == 'X');  // 1234 as X: 4D2
      default: break;
    }
  }
  return inPattern(value, format, culture);
}
