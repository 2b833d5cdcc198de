#pragma once
#include <array>
#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "engine/formats/numbers.h"

// A value for a placeholder such as {0} in a text: a number, a text, true or false.
class TextArgument {
 public:
  TextArgument(std::same_as<bool> auto truth) : m_value(std::string_view(truth ? "True" : "False")) {}
  template <class N>
    requires(std::integral<N> || std::floating_point<N>) && (!std::same_as<N, bool>)
  TextArgument(N number) : m_value(Number(number)) {}
  template <std::convertible_to<std::string_view> T>
  TextArgument(const T& text) : m_value(std::string_view(text)) {}

  std::string text(std::string_view format, const Culture&) const;

 private:
  std::variant<std::string_view, Number> m_value;
};

namespace StringUtils {
// Fills placeholders such as {0} or {1,9:N2}: index, minimum width (below 0: aligned to the left) and format.
//
// Returns the text unchanged if it does not fit the arguments: a mistake in a translation must break nothing.
std::string Format(const Culture&, std::string_view text, std::span<const TextArgument>);

template <class... Arguments>
std::string Format(const Culture& culture, std::string_view text, const Arguments&... arguments) {
  const std::array<TextArgument, sizeof...(arguments)> all{arguments...};
  return Format(culture, text, std::span<const TextArgument>(all));
}
template <class... Arguments>
std::string Format(std::string_view text, const Arguments&... arguments) {
  return Format(english, text, arguments...);
}
}  // namespace StringUtils
