#include "engine/screens/smart_text_parser.h"

#include <algorithm>
#include <array>
#include <optional>

namespace {
constexpr std::array<std::string_view, 8> names{"b", "i", "s", "c", "img", "lt", "gt", "color"};
constexpr std::string_view delimiters = " />=\n\r\t";

bool isSameTagName(std::string_view x, std::string_view y) {
  const auto small = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; };
  return std::ranges::equal(x, y, {}, small, small);
}

bool isSelfClosing(TextTag::TagType kind) {
  return kind == TextTag::Image || kind == TextTag::LessThan || kind == TextTag::GreaterThan;
}

// Returns the tag between `start` and `close`. If the tag is invalid, returns none, and the caller goes on
// searching at `next`.
std::optional<TextTag> readTag(std::string_view text, size_t start, size_t close, size_t& next) {
  TextTag tag{TextTag::Bold, TextTag::Opens, start, close + 1, {}};
  next = start + 1;
  if (text[close - 1] == '/') {
    tag.mode = TextTag::Alone;
  } else if (text[next] == '/') {
    tag.mode = TextTag::Closes;
    ++next;
  }
  const size_t nameEnd = text.find_first_of(delimiters, next);
  const auto known = std::ranges::find_if(
      names,
      [name = text.substr(next, nameEnd - next)](std::string_view one) { return isSameTagName(one, name); });
  if (known == names.end()) return {};
  tag.kind = static_cast<TextTag::TagType>(known - names.begin());
  if (isSelfClosing(tag.kind) && tag.mode != TextTag::Alone) return {};
  if (text[nameEnd] == '=') {
    const size_t valueEnd = text.find_first_of(delimiters, nameEnd + 1);
    tag.value = text.substr(nameEnd + 1, valueEnd - nameEnd - 1);
  }
  return tag;
}
}  // namespace

std::vector<TextTag> findTags(std::string_view text) {
  std::vector<TextTag> tags;
  std::vector<TextTag::TagType> open;
  for (size_t at = 0;;) {
    const size_t start = text.find('<', at);
    const size_t close = start == text.npos ? text.npos : text.find('>', start);
    if (close == text.npos) break;
    const auto tag = readTag(text, start, close, at);
    if (!tag) continue;
    at = tag->end;
    if (tag->mode == TextTag::Opens) open.push_back(tag->kind);
    if (tag->mode == TextTag::Closes) {
      if (open.empty() || open.back() != tag->kind) return {};
      open.pop_back();
    }
    tags.push_back(*tag);
  }
  if (!open.empty()) return {};
  return tags;
}
