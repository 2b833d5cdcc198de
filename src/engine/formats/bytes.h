#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Returns the bytes as Base64 text. All strings in this file can contain any bytes, except those called
// `text`.
std::string toBase64(std::string_view bytes);
// Returns the bytes of a Base64 text, whose blanks and line breaks are skipped. Throws if it is not valid.
std::string fromBase64(std::string_view text);
std::string toHex(std::string_view bytes);  // two characters for each byte, in small letters

// Escapes a text for use in a URL: a blank becomes "%20". Only English letters, digits and -_.~ stay.
std::string urlEncode(std::string_view text);

uint32_t crc32(std::string_view bytes);
uint32_t xxHash(std::string_view bytes, uint32_t seed);  // the hash XXH32
