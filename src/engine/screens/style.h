#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/colour.h"
#include "engine/scene/vector.h"
#include "engine/screens/font.h"

// A font, and other fonts that draw the characters that it lacks.
struct FontFamily {
  std::shared_ptr<const Font> font;
  float share = 1;                    // scale of the letters when this font replaces another one
  const FontFamily* other = nullptr;  // used for a whole text if `font` lacks one of the text's characters
  std::vector<const FontFamily*> fallbacks;  // fonts for only the characters that `font` lacks
};

// The letter size of a text, in design pixels (a phone is 1242 wide). 0: the size that the text's style has.
struct TextSize {
  float pixels = 0;

  static constexpr std::string_view form = "a number, or a size of content/style.txt";
  bool parse(std::string_view);
  std::string print() const;
  friend bool operator==(TextSize, TextSize) = default;
};

// How a text looks, as content/style.txt describes it. Lengths are in design pixels (a phone is 1242 wide).
struct TextStyle {
  const FontFamily* font = nullptr;
  float size = 48;  // size of the letters; a text can set its own
  Colour colour;
  float outline = 0;  // width; 0: no outline
  Colour outlineColour;
  Vector2 shadow;  // how far the shadow is moved to the right and up; 0: no shadow
  Colour shadowColour;
  bool bold = false, italic = false;
  bool resizeTextForBestFit = false;  // whether texts shrink if they are too large for their rectangle
  const TextStyle* behind = nullptr;  // style whose outline and shadow are drawn behind this one's; or null
};

// An image that texts show at the tag <img=key/>.
struct InlineImageInfo {
  std::string sprite;
  float size = 1.2f;    // height of the image, as a multiple of the letter size
  bool tinted = false;  // whether the image is drawn in the colour of the text
};

// Loads content/style.txt. Call this before any screen is made, and again if the file has changed.
void loadStyle();
// Returns the text style with this name, or the style "body" if no style has this name.
const TextStyle& textStyle(std::string_view name);
namespace InlineImageSet {
// Returns the image for the tag <img=key/>. `key` can also be the name of an icon. Null if there is no such
// image.
const InlineImageInfo* GetByKey(std::string_view key);
}  // namespace InlineImageSet
