#pragma once
#include <charconv>
#include <cmath>
#include <string>
#include <string_view>
#include <type_traits>

// Parses a number in the same way for all languages. On failure, returns false and leaves `to` as it is.
template <class Number>
bool parseNumber(std::string_view text, Number& to) {
  Number number{};
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number);
  if (error != std::errc() || stop != end) return false;
  if constexpr (std::is_floating_point_v<Number>) {
    if (!std::isfinite(number)) return false;
  }
  to = number;
  return true;
}

// Returns the shortest text that parseNumber() reads as the same number.
template <class Number>
std::string numberText(Number number) {
  char digits[32];
  return {digits, std::to_chars(digits, std::end(digits), number).ptr};
}
