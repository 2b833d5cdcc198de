#include "engine/formats/bytes.h"

#define XXH_INLINE_ALL
#include <array>
#include <cctype>
#include <stdexcept>
#include <xxhash.h>

namespace {
constexpr std::string_view base64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

constexpr uint8_t noLetter = 64;
constexpr auto valuesOfLetters = [] {
  std::array<uint8_t, 256> values;
  values.fill(noLetter);
  for (size_t i = 0; i < base64.size(); ++i)
    values[static_cast<uint8_t>(base64[i])] = static_cast<uint8_t>(i);
  return values;
}();
}  // namespace

std::string toBase64(std::string_view bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (size_t i = 0; i < bytes.size(); i += 3) {
    uint32_t three = 0;
    for (size_t j = i; j < i + 3; ++j)
      three = three << 8 | (j < bytes.size() ? static_cast<uint8_t>(bytes[j]) : 0);
    for (size_t j = 0; j < 4; ++j) text += i + j <= bytes.size() ? base64[three >> (18 - 6 * j) & 63] : '=';
  }
  return text;
}

std::string fromBase64(std::string_view text) {
  std::string bytes;
  bytes.reserve(text.size() / 4 * 3 + 3);
  uint32_t four = 0;
  size_t letters = 0, padding = 0;
  for (const char c : text) {
    if (c == ' ' || c == '\t' || c == '\r' || c == '\n') continue;
    const uint32_t value = c == '=' ? 0 : valuesOfLetters[static_cast<uint8_t>(c)];
    if (value == noLetter || (padding && c != '=')) throw std::runtime_error("this is no Base64");
    padding += c == '=';
    four = four << 6 | value;
    if (++letters % 4) continue;
    for (int shift = 16; shift >= 0; shift -= 8) bytes += static_cast<char>(four >> shift);
  }
  if (letters % 4 || padding > 2) throw std::runtime_error("this is no Base64");
  bytes.resize(bytes.size() - padding);
  return bytes;
}

std::string toHex(std::string_view bytes) {
  std::string text;
  for (const char byte : bytes) {
    static constexpr char digits[] = "0123456789abcdef";
    text.append(1, digits[byte >> 4 & 15]).append(1, digits[byte & 15]);
  }
  return text;
}

uint32_t crc32(std::string_view bytes) {
  static constexpr auto table = [] {
    std::array<uint32_t, 256> table{};
    for (uint32_t i = 0; i < 256; ++i) {
      table[i] = i;
      for (int bit = 0; bit < 8; ++bit) table[i] = table[i] >> 1 ^ (table[i] & 1 ? 0xEDB88320 : 0);
    }
    return table;
  }();
  uint32_t crc = ~0u;
  for (const char byte : bytes) crc = crc >> 8 ^ table[(crc ^ byte) & 255];
  return ~crc;
}

uint32_t xxHash(std::string_view bytes, uint32_t seed) { return XXH32(bytes.data(), bytes.size(), seed); }

std::string urlEncode(std::string_view text) {
  constexpr char digits[] = "0123456789ABCDEF";
  std::string escaped;
  for (const char c : text) {
    const auto byte = static_cast<uint8_t>(c);
    if ((byte < 0x80 && std::isalnum(byte)) || c == '-' || c == '_' || c == '.' || c == '~')
      escaped += c;
    else
      escaped += {'%', digits[byte >> 4], digits[byte & 15]};
  }
  return escaped;
}
