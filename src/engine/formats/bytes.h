#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Returns the bytes as Base64 text. Strings in this file can contain any bytes, unless they are called text.
std::string toBase64(std::string_view bytes);
// Returns the bytes of a Base64 text. Throws if it is none. Blanks and line breaks do not matter.
std::string fromBase64(std::string_view text);
std::string toHex(std::string_view bytes);  // two characters for each byte, in small letters

// Returns the text as it can stand in a URL. All characters but English letters, digits and -_.~ are
// replaced: a blank becomes "%20".
std::string urlEncode(std::string_view text);

uint32_t crc32(std::string_view bytes);
uint32_t xxHash(std::string_view bytes, uint32_t seed);  // the hash XXH32
