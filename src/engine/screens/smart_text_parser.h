#pragma once
#include <string_view>
#include <vector>

#include "engine/fields/fields.h"

namespace SmartTextParser {
// A tag in a text, such as <b>, </b>, <i>, <s=1.2>, <c=gold>, <color=#ffc62e>, <img=clock/>, <lt/> or <gt/>.
struct Tag {
  ENUM_MEMBER(TagType, Bold, Italic, Scale, Color, Image, LessThan, GreaterThan, ColorRichText)
  ENUM_MEMBER(TagMode, Opening, Closing, SelfClosing)
  using enum TagType;
  using enum TagMode;
  TagType kind;
  TagMode mode;
  size_t start, end;       // index of the tag's < in the text, and the index after its >
  std::string_view value;  // the text after the tag's =
  FIELDS(kind, mode, start, end)
};

// Returns all tags, in the order of the text. Returns none if one of them is closed wrongly or not at all.
std::vector<Tag> Parse(std::string_view text);
}  // namespace SmartTextParser
