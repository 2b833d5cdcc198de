#include "engine/content/pattern.h"

std::optional<std::string_view> matchPattern(std::string_view name, std::string_view pattern) {
  const size_t star = pattern.find('*');
  if (star == pattern.npos) return name == pattern ? std::optional(std::string_view()) : std::nullopt;
  if (!name.starts_with(pattern.substr(0, star))) return {};
  name.remove_prefix(star);
  pattern.remove_prefix(star + 1);
  for (size_t length = 0; length <= name.size(); ++length) {
    if (matchPattern(name.substr(length), pattern)) return name.substr(0, length);
  }
  return {};
}
