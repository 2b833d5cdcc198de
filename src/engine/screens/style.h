#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/colour.h"
#include "engine/scene/vector.h"
#include "engine/screens/font.h"

// A font and those that help out where it lacks letters.
struct FontFamily {
  std::shared_ptr<const Font> font;
  float share = 1;                      // its size where it helps out another
  const FontFamily* other = nullptr;    // sets a text whole if this one lacks any of its letters
  std::vector<const FontFamily*> rest;  // for single letters that are still missing
};

// A text's size in design pixels: a number, or a name of content/style.txt. Zero: the one that its style has.
struct TextSize {
  float pixels = 0;

  static constexpr std::string_view form = "a number, or a size of content/style.txt";
  bool parse(std::string_view);
  std::string print() const;
  friend bool operator==(TextSize, TextSize) = default;
};

// How a label looks, as content/style.txt names it.
struct TextStyle {
  const FontFamily* font = nullptr;
  float size = 48;  // in design pixels
  Colour colour;
  float outline = 0;  // 0: none
  Colour outlineColour;
  Vector2 shadow;  // zero: none
  Colour shadowColour;
  bool bold = false, italic = false;
  bool jumbled = false;               // its letters stand askew, as if put up in a hurry
  const TextStyle* behind = nullptr;  // whose outline and shadow lie below its own
};

// A picture that texts show as <img=key/>.
struct InlineImage {
  std::string sprite;
  float size = 1.2f;    // its height, as a share of the text's size
  bool tinted = false;  // in the colour of the text
};

// Reads colours, sizes, fonts and text styles; again, if the file has changed. Before any screen is made.
void loadStyle();
const TextStyle& textStyle(std::string_view name);     // one that is missing is logged, and another taken
const InlineImage* inlineImage(std::string_view key);  // an icon needs no entry
