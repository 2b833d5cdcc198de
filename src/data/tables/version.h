#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace data {
// A version number. In "1.4.2", Major is 1, Patch is 4 and Minor is 2: unlike elsewhere, Patch comes before
// Minor.
struct Version {
  uint16_t Major = 0, Patch = 0, Minor = 0;

  // Parses a text like "1.4.2"; none if it is not three numbers.
  static std::optional<Version> read(std::string_view);
  std::string text() const;
  friend auto operator<=>(const Version&, const Version&) = default;
};
}  // namespace data
