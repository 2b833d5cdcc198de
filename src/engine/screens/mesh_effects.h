#pragma once
#include "engine/screens/graphic.h"

ENUM(Mix, replace, add, multiply)

// Colours the image or text of its object with a gradient.
class Gradient : public MeshEffect {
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
  COMPONENT(Gradient)
};

// Draws a shadow of the object's image or text behind it.
class Shadow : public MeshEffect {
 public:
  Colour colour{0, 0, 0, 0.5f};
  Vector2 shift{4, -4};
  // Width of an outline in the shadow's colour, in design pixels; 0: none.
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

// Tilts and lowers each letter of a text by a different amount.
class Jumble : public MeshEffect {
 public:
  float turn = 5;      // maximum tilt of a letter, in degrees
  float jump = 0.08f;  // letters jump down by up to this share of the text's height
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

// Lets a text appear and disappear, letter by letter.
class TextFade : public MeshEffect {
 public:
  float progress = 0.5f;            // at 0 and 1, no letter is visible; at about 0.5, all are
  float in = 4, out = 4;            // how many letters appear (`in`) or disappear (`out`) at the same time
  float scaleIn = 1, scaleOut = 1;  // scale from which a letter grows, and to which it shrinks
  float slide = 0;  // how far letters move to the left as they appear or disappear, in design pixels
  FIELDS(progress, in, out, scaleIn, scaleOut, slide)

  // Returns the value of `progress` at which all letters are fully visible.
  float progressWhenAllVisible(int letters) const;

  bool hasLookChanged() override;
  void change(Mesh&) override;

 private:
  struct Look {
    float progress, in, out, scaleIn, scaleOut, slide;
    bool on;
    bool operator==(const Look&) const = default;
  } m_shown{};
  COMPONENT(TextFade)
};
