#include "engine/formats/utf8.h"

#include <algorithm>
#include <locale.h>
#include <utility>
#include <wctype.h>

namespace {
constexpr uint32_t replacement = 0xFFFD;

// Returns the first character of the text, and how many bytes it takes; 0 bytes if it is not valid.
std::pair<uint32_t, size_t> decodeFirstCharacter(std::string_view text) {
  const auto first = static_cast<uint8_t>(text[0]);
  if (first < 0x80) return {first, 1};
  const size_t length = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
  static constexpr uint32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
  if (first < 0xC2 || first > 0xF4 || text.size() < length) return {replacement, 0};
  uint32_t character = first & (0x7Fu >> length);
  for (size_t i = 1; i < length; ++i) {
    const auto next = static_cast<uint8_t>(text[i]);
    if ((next & 0xC0) != 0x80) return {replacement, 0};
    character = character << 6 | (next & 0x3F);
  }
  const bool half = character >= 0xD800 && character < 0xE000;  // half of a UTF-16 pair
  if (character < smallest[length] || character > 0x10FFFF || half) return {replacement, 0};
  return {character, length};
}
}  // namespace

size_t findInvalidUtf8(std::string_view text) {
  for (size_t at = 0; at < text.size();) {
    const size_t length = decodeFirstCharacter(text.substr(at)).second;
    if (!length) return at;
    at += length;
  }
  return text.npos;
}

std::string replaceInvalidUtf8(std::string_view text) {
  std::string valid;
  for (size_t wrong; (wrong = findInvalidUtf8(text)) != text.npos; text.remove_prefix(wrong + 1)) {
    valid += text.substr(0, wrong);
    appendUtf8(valid, replacement);
  }
  return valid.append(text);
}

size_t countCodePoints(std::string_view text) {
  return std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; });
}

bool StringHasNonAsciiCharacters(std::string_view text) {
  return std::ranges::any_of(text, [](char one) { return static_cast<unsigned char>(one) > 127; });
}

std::string_view trimmed(std::string_view text, std::string_view blanks) {
  const size_t first = std::min(text.find_first_not_of(blanks), text.size());
  return text.substr(first, text.find_last_not_of(blanks) + 1 - first);
}

void appendUtf8(std::string& text, uint32_t c) {
  if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) c = replacement;
  const auto add = [&](uint32_t byte) { text += static_cast<char>(byte); };
  if (c < 0x80) {
    add(c);
    return;
  }
  if (c < 0x800) {
    add(0xC0 | c >> 6);
  } else {
    if (c < 0x10000) {
      add(0xE0 | c >> 12);
    } else {
      add(0xF0 | c >> 18);
      add(0x80 | (c >> 12 & 0x3F));
    }
    add(0x80 | (c >> 6 & 0x3F));
  }
  add(0x80 | (c & 0x3F));
}

uint32_t nextUtf8(std::string_view text, size_t& at) {
  const auto [character, length] = decodeFirstCharacter(text.substr(at));
  at += std::max<size_t>(length, 1);
  return character;
}

namespace {
std::string changeCase(std::string_view text, wint_t (*change)(wint_t, locale_t)) {
  static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  std::string result;
  for (size_t at = 0; at < text.size();) {
    const uint32_t letter = nextUtf8(text, at);
    appendUtf8(result, unicode ? change(letter, unicode) : letter);
  }
  return result;
}
}  // namespace

std::string upperCase(std::string_view text) { return changeCase(text, towupper_l); }
std::string lowerCase(std::string_view text) { return changeCase(text, towlower_l); }

bool equalIgnoringCase(std::string_view a, std::string_view b) {
  const auto small = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; };
  return std::ranges::equal(a, b, {}, small, small);
}
