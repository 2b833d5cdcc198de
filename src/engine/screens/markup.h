#pragma once
#include <string_view>
#include <vector>

#include "engine/fields/fields.h"

// Tags in a text: <b> <i> <s=1.2> <c=gold> <color=#ffc62e> <img=clock/> <lt/> <gt/>, in any case of letters.
struct TextTag {
  ENUM_MEMBER(Kind, Bold, Italic, Scale, Colour, Image, LessThan, GreaterThan, LongColour)
  ENUM_MEMBER(Mode, Opens, Closes, Alone)
  using enum Kind;
  using enum Mode;
  Kind kind;
  Mode mode;
  size_t start, end;       // of the whole tag in the text
  std::string_view value;  // behind its =
  FIELDS(kind, mode, start, end)
};

// In the order of the text. If one is closed wrongly or not at all, there are none: all are plain characters
// then.
std::vector<TextTag> findTags(std::string_view text);
