#pragma once
#include "engine/screens/graphic.h"

ENUM(Mix, replace, add, multiply)

// Colours the image or text of its object from one edge to the other.
class Gradient : public MeshEffect {
 public:
  Colour first, second;  // above and below, or left and right
  bool across = false;
  bool everyLetter = false;  // of a text: each letter has the whole of it
  Mix mix = Mix::multiply;
  WORDS(first, second)
  FIELDS(first, second, across, everyLetter, mix)

  bool outdated() override;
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

// Its shape in one colour behind it, moved by so many design pixels.
class Shadow : public MeshEffect {
 public:
  Colour colour{0, 0, 0, 0.5f};
  Vector2 shift{4, -4};
  float outline = 0;  // more of them, all round
  WORDS(colour)
  FIELDS(colour, shift, outline)

  bool outdated() override;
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

// The letters of a text stand askew and jump, as if somebody in a hurry had put them up.
class Jumble : public MeshEffect {
 public:
  float turn = 5;      // degrees at most
  float jump = 0.08f;  // share of the text's height at most
  FIELDS(turn, jump)

  bool outdated() override;
  void change(Mesh&) override;

 private:
  struct Look {
    float turn, jump;
    bool on;
    bool operator==(const Look&) const = default;
  } m_shown{};
  COMPONENT(Jumble)
};

// Lets a text appear letter after letter, and go in the same way: `progress` leads from nothing over the
// whole text to nothing again.
//   0    Title.progress=0
//   0.8  Title.progress=0.5
class TextFade : public MeshEffect {
 public:
  float progress = 0.5f;
  float in = 4, out = 4;            // letters that come and go at a time
  float scaleIn = 1, scaleOut = 1;  // how large a letter is when it begins to come, and at its end
  float slide = 0;                  // from so far on the right it comes, and as far to the left it goes
  FIELDS(progress, in, out, scaleIn, scaleOut, slide)

  // Where all letters have come and none has begun to go.
  float whole(int letters) const;

  bool outdated() override;
  void change(Mesh&) override;

 private:
  struct Look {
    float progress, in, out, scaleIn, scaleOut, slide;
    bool on;
    bool operator==(const Look&) const = default;
  } m_shown{};
  COMPONENT(TextFade)
};
