#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

// Returns the index of the first byte that is not valid UTF-8; npos if all bytes are valid.
size_t invalidUtf8(std::string_view);
std::string validUtf8(std::string_view);  // invalid bytes become U+FFFD
size_t utf8Length(std::string_view);      // number of characters
bool StringHasNonAsciiCharacters(std::string_view);
// Returns the text without the blanks at both ends.
std::string_view trimmed(std::string_view, std::string_view blanks = " \t\r\n\v\f");
void appendUtf8(std::string&, uint32_t character);  // an invalid character becomes U+FFFD
// Returns the character that begins at `at`, and moves `at` behind it. An invalid byte gives U+FFFD.
uint32_t nextUtf8(std::string_view text, size_t& at);

// Change each letter by itself, in all languages. So ß stays as it is.
std::string upperCase(std::string_view);
std::string lowerCase(std::string_view);
