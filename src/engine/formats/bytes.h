#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Bytes are kept in strings.
std::string toBase64(std::string_view bytes);
std::string fromBase64(std::string_view text);  // throws if it is none; blanks and line breaks do not matter
std::string toHex(std::string_view bytes);      // two small letters or digits a byte

std::string urlEncode(std::string_view text);  // what would mean something there becomes "%20" and the like

uint32_t crc32(std::string_view bytes);
uint32_t xxHash(std::string_view bytes, uint32_t seed);  // XXH32
