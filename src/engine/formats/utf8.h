#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

// Returns the index of the first byte that is not valid UTF-8; npos if all bytes are valid.
size_t findInvalidUtf8(std::string_view);
std::string replaceInvalidUtf8(std::string_view);  // invalid bytes become U+FFFD
size_t countCodePoints(std::string_view);
bool StringHasNonAsciiCharacters(std::string_view);  // only tests use it so far
// Returns the text without the blanks at both ends.
std::string_view trimmed(std::string_view, std::string_view blanks = " \t\r\n\v\f");
void appendUtf8(std::string&, uint32_t character);  // appends a character; U+FFFD if it is invalid
// Returns the character that begins at the index `at`, and moves `at` behind it. An invalid byte gives
// U+FFFD.
uint32_t nextUtf8(std::string_view text, size_t& at);

// Returns the text in capitals. Letters that would become two, such as ß, stay as they are.
std::string upperCase(std::string_view);
std::string lowerCase(std::string_view);
// Whether two texts are the same apart from capitals. Only the letters A to Z count as equal to their small
// forms, so use this for names and codes, and not for what players read.
bool equalIgnoringCase(std::string_view, std::string_view);
