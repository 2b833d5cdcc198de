#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Returns any bytes as a Base64 text.
std::string toBase64(std::string_view bytes);
// Returns the bytes of a Base64 text, whose blanks and line breaks are skipped. Throws if it is not valid.
std::string fromBase64(std::string_view text);
std::string toHex(std::string_view bytes);  // two characters for each byte, in small letters

// Escapes a text for use in a URL: a blank becomes "%20". Only English letters, digits and -_.~ stay.
std::string urlEncode(std::string_view text);

uint32_t crc32(std::string_view bytes);
uint32_t xxHash(std::string_view bytes, uint32_t seed);  // the hash XXH32
