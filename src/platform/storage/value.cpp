#include "platform/storage/value.h"

#include <cmath>
#include <limits>

#include "engine/fields/numbers.h"
#include "engine/formats/utf8.h"

namespace platform {
namespace {
using Nothing = std::monostate;
template <class T>
concept Letter = std::same_as<T, char16_t>;
template <class T>
concept Number = std::is_arithmetic_v<T> && !std::same_as<T, bool> && !Letter<T>;
template <class T>
concept Whole = Number<T> && std::integral<T>;

std::string textOf(bool truth) { return truth ? "True" : "False"; }
std::string textOf(Number auto number) { return numberText(number); }
std::string textOf(const Decimal& number) { return number.text(); }
std::string textOf(const DateTime& date) { return date.text(); }
std::string textOf(Nothing) { return {}; }
std::string textOf(char16_t letter) {
  std::string text;
  appendUtf8(text, letter);
  return text;
}

bool parseValue(const std::string& text, Number auto& to) { return parseNumber(text, to); }
bool parseValue(const std::string& text, bool& to) {
  const std::string word = lowerCase(text);
  to = word == "true";
  return to || word == "false";
}
bool parseValue(const std::string& text, char16_t& to) {
  size_t at = 0;
  const uint32_t letter = text.empty() ? 0 : nextUtf8(text, at);
  to = static_cast<char16_t>(letter);
  return at > 0 && at == text.size() && letter < 0x10000;
}
template <class T>
  requires std::same_as<T, Decimal> || std::same_as<T, DateTime>
bool parseValue(const std::string& text, T& to) {
  const auto found = T::read(text);
  if (found) to = *found;
  return found.has_value();
}

bool convert(Whole auto from, Whole auto& to) {
  to = static_cast<std::decay_t<decltype(to)>>(from);
  return std::in_range<std::decay_t<decltype(to)>>(from);
}
template <Whole To>
bool convert(std::floating_point auto from, To& to) {
  const double whole = std::nearbyint(double{from}), end = std::ldexp(1.0, std::numeric_limits<To>::digits);
  if (!(whole < end && whole >= (std::is_signed_v<To> ? -end : 0))) return false;
  to = static_cast<To>(whole);
  return true;
}
template <std::floating_point To>
bool convert(Number auto from, To& to) {
  to = static_cast<To>(from);
  return true;
}
bool convert(Number auto from, bool& to) {
  to = from != 0;
  return true;
}
bool convert(std::same_as<bool> auto from, Number auto& to) { return convert(int{from}, to); }

bool convert(Letter auto from, Whole auto& to) { return convert(uint16_t{from}, to); }
bool convert(Whole auto from, char16_t& to) {
  to = static_cast<char16_t>(from);
  return std::in_range<uint16_t>(from);
}

bool convert(Number auto from, Decimal& to) { return parseValue(numberText(from), to); }
bool convert(std::same_as<bool> auto from, Decimal& to) { return convert(int{from}, to); }
bool convert(const Decimal& from, std::floating_point auto& to) { return parseValue(from.text(), to); }
bool convert(const Decimal& from, bool& to) {
  to = from.low || from.middle || from.high;
  return true;
}
bool convert(const Decimal& from, Whole auto& to) {
  to = static_cast<std::decay_t<decltype(to)>>(from.rounded());
  return to == from.rounded();
}

template <class From, class To>
bool convertValue(const From& from, To& to) {
  if constexpr (std::same_as<From, To>)
    to = from;
  else if constexpr (std::same_as<To, std::string>)
    to = textOf(from);
  else if constexpr (std::same_as<From, std::string> && !std::same_as<To, Nothing>)
    return parseValue(from, to);
  else if constexpr (requires { convert(from, to); })
    return convert(from, to);
  else
    return std::same_as<From, Nothing>;  // true for an empty value: `to` keeps its default
  return true;
}

template <class T>
constexpr std::string_view nameOf = "whole number that fits";
template <std::floating_point T>
constexpr std::string_view nameOf<T> = "number";
template <>
constexpr std::string_view nameOf<bool> = "truth value";
template <>
constexpr std::string_view nameOf<char16_t> = "single letter";
template <>
constexpr std::string_view nameOf<Decimal> = "decimal number that fits";
template <>
constexpr std::string_view nameOf<DateTime> = "date";
}  // namespace

Value Value::convertedTo(const Value& example) const {
  return std::visit(
      [this](auto to) -> Value {
        if (std::visit([&](const auto& from) { return convertValue(from, to); }, m_data)) return to;
        throw std::runtime_error("the stored value '" + this->to<std::string>() + "' is no " +
                                 std::string(nameOf<decltype(to)>));
      },
      example.data());
}
}  // namespace platform
