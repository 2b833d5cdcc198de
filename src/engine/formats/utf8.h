#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

// Where the first byte stands that is no UTF-8; npos if all is well.
size_t invalidUtf8(std::string_view);
std::string validUtf8(std::string_view);  // wrong bytes become U+FFFD
size_t utf8Length(std::string_view);      // in characters
bool StringHasNonAsciiCharacters(std::string_view);
std::string_view trimmed(std::string_view, std::string_view blanks = " \t\r\n\v\f");  // at both ends
void appendUtf8(std::string&, uint32_t character);  // what is no character becomes U+FFFD
uint32_t nextUtf8(std::string_view text,
                  size_t& at);  // moves `at` behind the character; U+FFFD for a wrong byte

// Letters of all languages, one by one: ß stays as it is.
std::string upperCase(std::string_view);
std::string lowerCase(std::string_view);
