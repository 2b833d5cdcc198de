#pragma once
#include <cstdint>
#include <string_view>

// Returns a hash that is the same on all devices. Never change the formula: devices have stored these hashes.
constexpr int32_t stableHash(std::string_view text) {
  uint32_t hash[] = {5381, 5381};
  for (size_t i = 0; i < text.size(); ++i) hash[i % 2] = hash[i % 2] * 33 ^ static_cast<uint8_t>(text[i]);
  return static_cast<int32_t>(hash[0] + hash[1] * 1566083941u);
}
