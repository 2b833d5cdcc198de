#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Bytes are taken and returned as std::string, also by the functions below.
std::string toBase64(std::string_view bytes);
// Throws if the text is no Base64. Blanks and line breaks do not matter.
std::string fromBase64(std::string_view text);
std::string toHex(std::string_view bytes);  // two characters for each byte, in small letters

// Returns the text as a part of a URL: a blank becomes "%20", and so do other characters that mean something.
std::string urlEncode(std::string_view text);

uint32_t crc32(std::string_view bytes);
uint32_t xxHash(std::string_view bytes, uint32_t seed);  // the hash XXH32
