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
