#include "engine/screens/smart_text_parser.h"

#include <algorithm>
#include <array>
#include <optional>

#include "engine/formats/utf8.h"

namespace SmartTextParser {
namespace {
constexpr std::array<std::string_view, 8> names{"b", "i", "s", "c", "img", "lt", "gt", "color"};
constexpr std::string_view delimiters = " />=\n\r\t";

bool isSelfClosing(Tag::TagType kind) {
  return kind == Tag::Image || kind == Tag::LessThan || kind == Tag::GreaterThan;
}

// Returns the tag between `start` and `close`. If the tag is invalid, returns none, and the caller goes on
// searching at `next`.
std::optional<Tag> readTag(std::string_view text, size_t start, size_t close, size_t& next) {
  Tag tag{Tag::Bold, Tag::Opening, start, close + 1, {}};
  next = start + 1;
  if (text[close - 1] == '/') {
    tag.mode = Tag::SelfClosing;
  } else if (text[next] == '/') {
    tag.mode = Tag::Closing;
    ++next;
  }
  const size_t nameEnd = text.find_first_of(delimiters, next);
  const auto known =
      std::ranges::find_if(names, [name = text.substr(next, nameEnd - next)](std::string_view one) {
        return equalIgnoringCase(one, name);
      });
  if (known == names.end()) return {};
  tag.kind = static_cast<Tag::TagType>(known - names.begin());
  if (isSelfClosing(tag.kind) && tag.mode != Tag::SelfClosing) return {};
  if (text[nameEnd] == '=') {
    const size_t valueEnd = text.find_first_of(delimiters, nameEnd + 1);
    tag.value = text.substr(nameEnd + 1, valueEnd - nameEnd - 1);
  }
  return tag;
}
}  // namespace

std::vector<Tag> Parse(std::string_view text) {
  std::vector<Tag> tags;
  std::vector<Tag::TagType> open;
  for (size_t at = 0;;) {
    const size_t start = text.find('<', at);
    const size_t close = start == text.npos ? text.npos : text.find('>', start);
    if (close == text.npos) break;
    const auto tag = readTag(text, start, close, at);
    if (!tag) continue;
    at = tag->end;
    if (tag->mode == Tag::Opening) open.push_back(tag->kind);
    if (tag->mode == Tag::Closing) {
      if (open.empty() || open.back() != tag->kind) return {};
      open.pop_back();
    }
    tags.push_back(*tag);
  }
  if (!open.empty()) return {};
  return tags;
}
}  // namespace SmartTextParser
