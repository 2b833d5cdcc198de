#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Returns any bytes as a Base64 text.
std::string toBase64(std::string_view bytes);
// Returns the bytes of a Base64 text; throws if the text is not valid.
std::string fromBase64(std::string_view text);
std::string toHex(std::string_view bytes);  // two characters for each byte, in small letters

// Escapes a text for use in a URL, also characters such as / and &.
std::string urlEncode(std::string_view text);

uint32_t crc32(std::string_view bytes);
uint32_t xxHash(std::string_view bytes, uint32_t seed);  // the hash XXH32
