#pragma once
#include "engine/screens/graphic.h"

ENUM(Mix, replace, add, multiply)

// Colours the image or text of its object with a gradient.
class GradientColor : public MeshEffect {
 public:
  Colour first, second;  // colours at the upper and lower edge; if `across`, at the left and right one
  bool across = false;
  bool everyLetter = false;  // in a text, each letter gets the whole gradient
  Mix mix = Mix::multiply;
  WORDS(first, second)
  FIELDS(first, second, across, everyLetter, mix)

  bool hasLookChanged() override;
  void change(Mesh&) override;

 private:
  struct Look {
    Colour first, second;
    bool across, everyLetter, on;
    Mix mix;
    bool operator==(const Look&) const = default;
  } m_shown{};
  COMPONENT(GradientColor)
};

// Draws a shadow behind the object's image or text: its shape in one colour, moved by `shift`.
class Shadow : public MeshEffect {
 public:
  Colour colour{0, 0, 0, 0.5f};
  Vector2 shift{4, -4};
  // Width of an outline in the colour of the shadow, in design pixels (a phone is 1242 wide). 0: no outline.
  float outline = 0;
  WORDS(colour)
  FIELDS(colour, shift, outline)

  bool hasLookChanged() override;
  void change(Mesh&) override;

 private:
  struct Look {
    Colour colour;
    Vector2 shift;
    float outline;
    bool on;
    bool operator==(const Look&) const = default;
  } m_shown{};
  COMPONENT(Shadow)
};

// Tilts and lowers the letters of a text by varying amounts, so that the text looks untidy.
class Jumble : public MeshEffect {
 public:
  float turn = 5;      // maximum tilt of a letter, in degrees
  float jump = 0.08f;  // letters are lowered by at most this share of the text's height
  FIELDS(turn, jump)

  bool hasLookChanged() override;
  void change(Mesh&) override;

 private:
  struct Look {
    float turn, jump;
    bool on;
    bool operator==(const Look&) const = default;
  } m_shown{};
  COMPONENT(Jumble)
};

// Lets a text appear letter by letter while `FadeOffset` goes from 0 to about 0.5, and disappear in the same
// way until 1.
class SmartTextFadeFX : public MeshEffect {
 public:
  float FadeOffset = 0.5f;
  float FadeInLength = 4, FadeOutLength = 4;  // how many letters appear, or disappear, at the same time
  // A letter's scale when it begins to appear, and when it has disappeared.
  float FadeInScale = 1, FadeOutScale = 1;
  // How many design pixels (a phone is 1242 wide) a letter moves left while it appears, and again while it
  // disappears.
  float SlideGap = 0;
  FIELDS(FadeOffset, FadeInLength, FadeOutLength, FadeInScale, FadeOutScale, SlideGap)

  // Returns the FadeOffset at which all letters have appeared and none has begun to disappear.
  float FullyVisibleOffset(int letters) const;

  bool hasLookChanged() override;
  void change(Mesh&) override;

 private:
  struct Look {
    float FadeOffset, FadeInLength, FadeOutLength, FadeInScale, FadeOutScale, SlideGap;
    bool on;
    bool operator==(const Look&) const = default;
  } m_shown{};
  COMPONENT(SmartTextFadeFX)
};
