#pragma once
#include <functional>
#include <optional>

#include "engine/content/label.h"
#include "engine/screens/graphic.h"
#include "engine/screens/sprites.h"
#include "engine/screens/typesetting.h"

// Where a text stands in its rectangle: one of nine places, "centre" or "top-left".
struct TextPlace {
  float x = 0.5f, y = 0.5f;  // shares, from the lower left corner

  static constexpr std::string_view form = "centre, left, right, top, bottom, or top-left and the like";
  bool parse(std::string_view);
  std::string print() const;
  friend bool operator==(TextPlace, TextPlace) = default;
};

// A label. It shrinks a little before it stands out of its rectangle. Code changes `text`; content writes a
// key or quoted words.
class Text : public Graphic {
 public:
  std::string text;
  Label label;
  FreeText sample;  // shown where a screen is looked at alone, if nothing is written
  StyleName style;
  std::optional<Colour> colour;  // in place of the style's
  TextSize size;                 // in place of the style's
  TextPlace align;
  bool wrap = false;
  bool truncate = false;  // the first line that does not fit ends it
  float least = 0.8f;     // may shrink to this part of its size
  float spacing = 1;      // from line to line
  bool byInk = false;     // aligns what is seen of the first and last letter, not the room that they take
  bool tags = true;
  bool capitals = false;  // for what is translated
  int visible = -1;       // only so many characters are seen; below zero: all
  WORDS(label)
  FIELDS(label, sample, style, colour, size, align, wrap, truncate, least, spacing, byInk, tags, capitals,
         visible)

  Vector2 preferredSize();  // of the whole text without wrapping
  int characters();         // pictures and blanks too, tags not
  // What this gives, now and again whenever the language changes:
  //   label->follow([left] { return L("HUD_UI_ENEMY_COUNTER", left); });
  void follow(std::function<std::string()> words);

  static bool showsSamples;

  SizeRequest sizeRequest(Axis) override;
  bool covers(Vector2) const override { return false; }  // fingers meet what lies behind it
  void created() override;
  void enabled() override;
  void copiedFrom(const Component&) override;

 protected:
  bool outdated(const ScreenNode&) override;
  void build(const ScreenNode&, Mesh&) override;

 private:
  struct Look {
    std::string text;
    const TextStyle* style;
    std::optional<Colour> colour;
    float size, least, spacing, scale, sharpness;
    Vector2 box, pivot;
    TextPlace align;
    bool wrap, truncate, byInk, tags;
    int visible;
    unsigned letters;  // the generation of their sheet
    bool operator==(const Look&) const = default;
  };
  struct Layer;
  const ShapedText& shaped();
  int pixels() const;
  Vector2 measure(int size, std::optional<float> width);
  int fit(Vector2 box);
  std::vector<Layer> layers(float shrunk) const;
  float step(const TextLine&, bool first) const;  // down to the next line
  // How much of a line's ends is empty, in pixels.
  std::pair<float, float> bearings(const TextLine&, int size) const;
  void add(Mesh&, const Letter&, Vector2 pen, int size, const Layer&, int character);
  void addGlyphs(Mesh&, const Letter&, Vector2 pen, int size, const Layer&, int character);
  void addPicture(Mesh&, const Letter&, Vector2 pen, int size, Colour tint, int character);
  float sharpness(const ScreenNode&);
  void translate();
  std::string withCapitals(std::string words) const;

  std::function<std::string()> m_words;
  ShapedText m_shaped;
  std::string m_shapedFrom, m_translated, m_language;
  const TextStyle* m_shapedStyle = nullptr;
  bool m_shapedTags = true;
  struct Measure {
    int size = -1;
    std::optional<float> width;
    Vector2 result;
  } m_measured[2];
  float m_lastStretch = 1, m_sharpness = 1;
  Look m_shown{};
  COMPONENT(Text)
};

// Texts by their keys, in the language of the game. Whoever has them fills this in.
struct Translation {
  std::function<std::string(std::string_view key)> find;
  Event<> changed;  // another language
};
Translation& translation();
