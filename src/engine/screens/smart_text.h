#pragma once
#include <functional>
#include <optional>

#include "engine/content/label.h"
#include "engine/screens/graphic.h"
#include "engine/screens/smart_text_generator.h"
#include "engine/screens/sprite_resources.h"

// Where a text lies in its rectangle. Content writes one of nine places, such as centre or top-left.
struct TextAlignment {
  float x = 0.5f, y = 0.5f;  // 0: left or bottom, 0.5: middle, 1: right or top

  static constexpr std::string_view form = "centre, left, right, top, bottom, or top-left and the like";
  bool parse(std::string_view);
  std::string print() const;
  friend bool operator==(TextAlignment, TextAlignment) = default;
};

// Shows a text. Code sets `text`; files in content/ set `label`.
class SmartText : public Graphic {
 public:
  std::string text;
  Label label;      // words in quotes, or the key of a translated text
  FreeText sample;  // shown in a preview without the game, if there is no other text
  StyleName style;
  std::optional<Colour> colour;  // replaces the colour of the style
  TextSize size;                 // replaces the size of the style
  TextAlignment align;
  bool wrap = false;
  bool truncate = false;  // whether lines that do not fit into the height are left out
  // Whether the text shrinks if it is too large for its rectangle. None: as the style says.
  std::optional<bool> resizeTextForBestFit;
  float resizeTextMinSize = 10;  // the smallest size to which a text with `wrap` shrinks, in design pixels
  float lineSpacing = 1;         // factor for the distance between lines
  // Whether lines are aligned by the visible edges of their letters, without the empty space beside them.
  bool alignByGeometry = false;
  bool richText = true;   // whether tags in the text are obeyed
  bool capitals = false;  // whether texts from keys and from setTranslatedText() are shown in capitals
  int visible = -1;       // number of characters that are shown; below 0: all
  WORDS(label)
  FIELDS(label, sample, style, colour, size, align, wrap, truncate, resizeTextForBestFit, resizeTextMinSize,
         lineSpacing, alignByGeometry, richText, capitals, visible)

  Vector2 sizeWithoutWrapping();     // in design pixels
  int shownLetterSize(Vector2 box);  // letter size in a rectangle of this size, both in pixels
  int characters();  // number of characters, with images and blanks, but without tags and line feeds
  // Shows the text that the function returns, and calls the function again whenever the language changes.
  void setTranslatedText(std::function<std::string()> words);

  static bool showsSamples;

  SizeRequest sizeRequest(Axis) override;
  bool catchesTouchAt(Vector2) const override { return false; }  // touches go to what lies behind the text
  void created() override;
  void enabled() override;
  void copiedFrom(const Component&) override;

 protected:
  bool hasLookChanged(const ScreenNode&) override;
  void build(const ScreenNode&, Mesh&) override;

 private:
  struct Look {
    const TextStyle* style;
    std::optional<Colour> colour;
    float size, smallest, lineSpacing, scale, sharpness;
    Vector2 box, pivot;
    TextAlignment align;
    bool wrap, truncate, bestFit, alignByGeometry, richText;
    int visible;
    // The value of LetterSheet::generation() when the text was drawn. A new value means that the glyphs were
    // cleared, so the text must be drawn again.
    unsigned letters;
    bool operator==(const Look&) const = default;
  };
  struct Layer;
  const SmartTextGenerator& shaped();
  int normalLetterSizeInPixels() const;
  Vector2 measure(int size, std::optional<float> width);
  bool hasBestFit() const;
  int CalculateBestFitFontSize(Vector2 box);
  std::vector<Layer> layers(float shrunk) const;
  // Returns how many pixels are empty at the start and end of a line, because letters are wider than their
  // visible shapes.
  std::pair<float, float> emptyEdgesOf(const TextLine&, int size) const;
  template <class Draw>
  void forEachGlyph(const Letter&, Vector2 pen, int size, const Layer&, Draw) const;
  void add(Mesh&, const Letter&, Vector2 pen, int size, const Layer&, int character);
  void addGlyphs(Mesh&, const Letter&, Vector2 pen, int size, const Layer&, int character);
  void addInlineImage(Mesh&, const Letter&, Vector2 pen, int size, Colour tint, int character);
  float updateGlyphScale(const ScreenNode&);
  void translate();
  std::string withCapitalsIfSet(std::string words) const;

  std::function<std::string()> m_words;
  SmartTextGenerator m_shaped;
  std::string m_shapedFrom, m_translated, m_language;
  const TextStyle* m_shapedStyle = nullptr;
  bool m_shapedRichText = true;
  struct Measure {
    int size = -1;
    std::optional<float> width;
    Vector2 result;
  } m_measured[2];
  float m_lastStretch = 1, m_sharpness = 1;
  std::string m_shownText;
  Look m_shown{};
  COMPONENT(SmartText)
};

// Gives the engine translated texts. The game sets `find`, which returns the text for a key.
struct Translation {
  std::function<std::string(std::string_view key)> find;
  Event<> changed;  // raised when texts on the screen must be translated again
};
Translation& translation();
