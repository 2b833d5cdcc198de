#pragma once
#include <string_view>

namespace server {
// Whether two secrets are equal. Does not stop at the first different byte: an attacker could measure the
// time, and so guess the secret byte by byte.
inline bool sameSecret(std::string_view a, std::string_view b) {
  if (a.size() != b.size()) return false;
  unsigned different = 0;
  for (size_t i = 0; i < a.size(); ++i) different |= static_cast<unsigned char>(a[i] ^ b[i]);
  return different == 0;
}
}  // namespace server
