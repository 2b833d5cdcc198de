#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/fields/fields.h"
#include "engine/screens/style.h"

// What moves the pen as one: a letter with its accents, or a picture.
struct Letter {
  uint32_t character = 0;  // 0: a picture
  const Font* font = nullptr;
  const InlineImage* image = nullptr;
  float ratio = 1;  // a picture's width to its height; how large the letters of its font are drawn
  uint32_t firstGlyph = 0, glyphs = 0;
  float advance = 0;  // share of the size
  uint16_t style = 0;
  bool opens = false;  // a line may begin here, although no blank stands before it
  bool breaks() const { return character == ' ' || character == '\t' || character == '\n'; }
};

struct LetterStyle {
  float scale = 1;  // of the label's size; one inside another does not add up
  bool bold = false, italic = false;
  std::optional<Colour> colour;
  FIELDS(scale, bold, italic, colour)
};

struct TextLine {
  size_t first, end;    // letters
  float width, height;  // in pixels
};

// A text whose letters are known and that can be set at any size: in whole pixels, so that it looks the same
// on every line.
class ShapedText {
 public:
  void shape(const std::string& text, const TextStyle&, bool tags);

  // Breaks at blanks, tabs and line feeds, between Chinese and Japanese letters, where a text has a
  // zero-width space (Thai does), and within a word only if it alone is too long; pictures stick to their
  // word. With no width only at line feeds.
  std::vector<TextLine> lines(int size, std::optional<float> width) const;
  // The same, but no Chinese or Japanese letter stands alone on the last line: those above give it company.
  std::vector<TextLine> evenLines(int size, std::optional<float> width) const;
  float advance(const Letter&, int size) const;
  int sizeOf(const Letter&, int size) const;  // in pixels, of its font
  float height(int size) const;               // of one line
  float baseline(float height) const;         // of a line, from its upper edge: capitals stand in the middle

  std::vector<Letter> letters;
  std::vector<Font::Glyph> glyphs;
  std::vector<LetterStyle> styles;

 private:
  struct Run;
  void read(const std::string& text, bool tags, std::vector<uint32_t>& characters);
  void shapeRun(std::span<const uint32_t> characters, size_t first, const Font*);
  void findFont(Letter&, const Letter* before) const;

  const FontFamily* m_family = nullptr;
  float m_share = 1;
};
