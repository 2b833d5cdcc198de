#pragma once
#include <string_view>

namespace server {
// Compares two secrets. The time that it takes does not depend on where they differ, so nobody can guess a
// signature digit by digit.
inline bool sameSecret(std::string_view a, std::string_view b) {
  if (a.size() != b.size()) return false;
  unsigned different = 0;
  for (size_t i = 0; i < a.size(); ++i) different |= static_cast<unsigned char>(a[i] ^ b[i]);
  return different == 0;
}
}  // namespace server
