#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace data {
// "1.4.2": the last number is the minor one.
struct Version {
  uint16_t Major = 0, Patch = 0, Minor = 0;

  static std::optional<Version> read(std::string_view);  // none unless it is three numbers
  std::string text() const;
  friend auto operator<=>(const Version&, const Version&) = default;
};
}  // namespace data
