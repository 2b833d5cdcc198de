#include "data/tables/version.h"

#include "engine/fields/numbers.h"

namespace data {
std::optional<Version> Version::read(std::string_view text) {
  const size_t first = text.find('.'), last = text.rfind('.');
  if (first == last) return {};
  Version version;
  const bool whole = parseNumber(text.substr(0, first), version.Major) &&
                     parseNumber(text.substr(first + 1, last - first - 1), version.Patch) &&
                     parseNumber(text.substr(last + 1), version.Minor);
  return whole ? std::optional(version) : std::nullopt;
}

std::string Version::text() const {
  return std::to_string(Major) + "." + std::to_string(Patch) + "." + std::to_string(Minor);
}
}  // namespace data
