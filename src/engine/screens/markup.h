#pragma once
#include <string_view>
#include <vector>

// Tags in a text: <b> <i> <s=1.2> <c=gold> <color=#ffc62e> <img=clock/> <lt/> <gt/>, in any case of letters.
struct TextTag {
  enum Kind { Bold, Italic, Scale, Colour, Image, LessThan, GreaterThan, LongColour };
  enum Mode { Opens, Closes, Alone };
  Kind kind;
  Mode mode;
  size_t start, end;       // of the whole tag in the text
  std::string_view value;  // behind its =
};

// In the order of the text. If one is closed wrongly or not at all, there are none: all are plain characters
// then.
std::vector<TextTag> findTags(std::string_view text);
