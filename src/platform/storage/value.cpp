#include "platform/storage/value.h"

#include <limits>

#include "engine/fields/numbers.h"
#include "engine/formats/utf8.h"

namespace platform {
namespace {
template <class T>
concept IsNumber = std::is_arithmetic_v<T> && !std::is_same_v<T, bool> && !std::is_same_v<T, char16_t>;

// False if the number is out of range.
template <class To>
bool convert(IsNumber auto from, To& to) {
  if constexpr (std::is_floating_point_v<To>) {
    to = static_cast<To>(from);
  } else if constexpr (std::is_integral_v<decltype(from)>) {
    if (!std::in_range<To>(from)) return false;
    to = static_cast<To>(from);
  } else {
    const double whole = std::nearbyint(double{from}), end = std::ldexp(1.0, std::numeric_limits<To>::digits);
    if (!(whole < end && whole >= -end)) return false;
    to = static_cast<To>(whole);
  }
  return true;
}
}  // namespace

void Value::failConversion(std::string_view kind) const {
  const bool shown =
      as<std::string>() || std::visit([](auto& d) { return IsNumber<std::decay_t<decltype(d)>>; }, m_data);
  throw std::runtime_error("the stored value " + (shown ? "'" + to<std::string>() + "' " : std::string()) +
                           "is no " + std::string(kind));
}

template <>
std::string Value::to<std::string>() const {
  return std::visit(
      [this](const auto& data) -> std::string {
        using From = std::decay_t<decltype(data)>;
        std::string text;
        if constexpr (std::is_same_v<From, std::string>) text = data;
        if constexpr (std::is_same_v<From, bool>) text = data ? "True" : "False";
        if constexpr (std::is_same_v<From, char16_t>) appendUtf8(text, data);
        if constexpr (IsNumber<From>) text = numberText(data);
        if constexpr (std::is_same_v<From, Decimal> || std::is_same_v<From, DateTime>) failConversion("text");
        return text;
      },
      m_data);
}

template <>
bool Value::to<bool>() const {
  if (const bool* truth = as<bool>()) return *truth;
  if (const std::string* text = as<std::string>()) {
    const std::string word = lowerCase(*text);
    if (word != "true" && word != "false") failConversion("truth value");
    return word == "true";
  }
  return to<double>() != 0;
}

template <class T>
T Value::to() const {
  return std::visit(
      [this](const auto& data) {
        using From = std::decay_t<decltype(data)>;
        T number{};
        bool fits = std::is_same_v<From, std::monostate>;
        if constexpr (std::is_same_v<From, bool>) fits = convert(int{data}, number);
        if constexpr (IsNumber<From>) fits = convert(data, number);
        if constexpr (std::is_same_v<From, std::string>) fits = parseNumber(data, number);
        if (!fits) failConversion(std::is_integral_v<T> ? "whole number that fits" : "number");
        return number;
      },
      m_data);
}
template int32_t Value::to<int32_t>() const;
template int64_t Value::to<int64_t>() const;
template float Value::to<float>() const;
template double Value::to<double>() const;
}  // namespace platform
