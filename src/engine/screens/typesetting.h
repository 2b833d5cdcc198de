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
  const InlineImage* image = nullptr;
  // For an image, its width divided by its height; for a character, its scale in a fallback font.
  float ratio = 1;
  uint32_t firstGlyph = 0, glyphs = 0;
  float advance = 0;  // width, as a share of the letter size
  uint16_t style = 0;
  bool opens = false;  // whether a line may begin here, although no blank stands before it
  bool isBlank() const { return character == ' ' || character == '\t' || character == '\n'; }
};

struct LetterStyle {
  float scale = 1;  // letter size, as a share of the text's size
  bool bold = false, italic = false;
  std::optional<Colour> colour;
  FIELDS(scale, bold, italic, colour)
};

struct TextLine {
  size_t first, end;    // indices of letters; `end` is not in the line
  float width, height;  // in pixels
};

// A text whose glyphs have been chosen, and which can be laid out at any size.
class ShapedText {
 public:
  // At smaller sizes, whole pixels would make gaps within a word look like blanks.
  static constexpr int smallestAtWholePixels = 32;

  void shape(const std::string& text, const TextStyle&, bool tags);

  // Breaks the text into lines of at most `width` pixels.
  std::vector<TextLine> lines(int size, std::optional<float> width) const;
  // Like lines(), but avoids a very short last line in languages without blanks.
  std::vector<TextLine> linesWithoutShortEnd(int size, std::optional<float> width) const;
  float advance(const Letter&, int size) const;
  // Returns the letter's size in pixels in a text of this size.
  int fontSizeOf(const Letter&, int size) const;
  float height(int size) const;  // height in pixels of a line with letters of this size
  // Returns how many pixels the baseline lies below the top of a line.
  float baseline(float height) const;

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
