#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/screens/style.h"

// One unit of a text: a character with its accents, or an image.
struct Letter {
  uint32_t character = 0;  // the character; 0: the letter is an image
  const Font* font = nullptr;
  const InlineImageInfo* image = nullptr;
  // For an image: width divided by height. For a character: the scale of its glyph, which is 1 except in a
  // fallback font.
  float ratio = 1;
  uint32_t firstGlyph = 0, glyphs = 0;
  float advance = 0;  // width of a character, as a share of fontSizeOf()
  uint16_t style = 0;
  bool isBlank() const { return character == ' ' || character == '\t' || character == '\n'; }
};

struct LetterStyle {
  // Size of the letters, as a share of the text's size: 0.8 for the tag <s=0.8>. Of nested tags, only the
  // innermost one counts.
  float scale = 1;
  bool bold = false, italic = false;
  std::optional<Colour> colour;
  FIELDS(scale, bold, italic, colour)
};

struct TextLine {
  size_t first, end;    // indices of letters; `end` is not in the line
  float width, height;  // in pixels
};

// A text whose glyphs have been chosen, and which can be laid out at any size.
class SmartTextGenerator {
 public:
  // Letters of at least this size, in pixels, are moved to whole pixels. Between smaller letters, this would
  // leave visible gaps.
  static constexpr int smallestAtWholePixels = 32;

  void shape(const std::string& text, const TextStyle&, bool tags);

  // Breaks the text at blanks into lines of at most `width` pixels. A word that is wider than a line is
  // broken between its letters. Without a width, lines end only at line feeds.
  std::vector<TextLine> lines(int size, std::optional<float> width) const;
  float advance(const Letter&, int size) const;
  // Returns the letter's font size in a text of the size `size`, both in pixels.
  int fontSizeOf(const Letter&, int size) const;
  float height(int size) const;  // height in pixels of a line with letters of this size
  // Returns the distance in pixels from the line above to this one; for the first line, its height.
  float distanceFromLineAbove(const TextLine&, bool first, float lineSpacing) const;
  // Returns how many pixels a line's baseline lies below its top, so that capital letters are centred.
  float baseline(float lineHeight) const;

  std::vector<Letter> letters;
  std::vector<Font::Glyph> glyphs;
  std::vector<LetterStyle> styles;

 private:
  struct Run;
  void splitIntoLetters(const std::string& text, bool tags, std::vector<uint32_t>& characters);
  void shapeRun(std::span<const uint32_t> characters, size_t first, const Font*);
  void findFont(Letter&, const Letter* before) const;

  const FontFamily* m_family = nullptr;
  float m_share = 1;
};
