#include "engine/formats/text.h"

#include <charconv>
#include <cstdlib>

#include "engine/formats/utf8.h"

std::string TextArgument::text(std::string_view format, const Culture& culture) const {
  if (const auto* number = std::get_if<Number>(&m_value)) return formatNumber(*number, format, culture);
  return std::string(std::get<std::string_view>(m_value));
}

namespace {
bool takeNumber(std::string_view& text, int& number) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  text.remove_prefix(end - text.data());
  return error == std::errc();
}

// Appends the value for a placeholder such as "1,9:N2". Returns false if the placeholder is malformed or has
// no argument.
bool fill(std::string& out, std::string_view placeholder, std::span<const TextArgument> arguments,
          const Culture& culture) {
  static constexpr int widest = 1000;
  int index = 0, width = 0;
  if (!takeNumber(placeholder, index) || index < 0 || index >= static_cast<int>(arguments.size()))
    return false;
  if (placeholder.starts_with(',')) {
    placeholder.remove_prefix(1);
    while (placeholder.starts_with(' ')) placeholder.remove_prefix(1);
    if (!takeNumber(placeholder, width) || width > widest || width < -widest) return false;
  }
  if (!placeholder.empty() && placeholder[0] != ':') return false;
  const std::string value = arguments[index].text(placeholder.substr(placeholder.empty() ? 0 : 1), culture);
  const size_t length = countCodePoints(value), least = std::abs(width);
  const std::string gap(least > length ? least - length : 0, ' ');
  out += width < 0 ? value + gap : gap + value;
  return true;
}
}  // namespace

std::string StringUtils::Format(const Culture& culture, std::string_view text,
                                std::span<const TextArgument> arguments) {
  std::string out;
  for (size_t at = 0; at < text.size(); ++at) {
    const char c = text[at];
    if (c != '{' && c != '}') {
      out += c;
    } else if (at + 1 < text.size() && text[at + 1] == c) {
      out += c;
      ++at;
    } else {
      const size_t end = text.find('}', at);
      if (c == '}' || end == text.npos || !fill(out, text.substr(at + 1, end - at - 1), arguments, culture)) {
        return std::string(text);
      }
      at = end;
    }
  }
  return out;
}
