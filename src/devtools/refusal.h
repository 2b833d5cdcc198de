#pragma once
#include <array>
#include <optional>
#include <string>

#include "engine/scene/vector.h"

namespace DevTools {
// Somebody who wants nothing of what a lesson wants: he taps "No, thanks" and whatever closes a screen, or
// beside all buttons, again and again. So while he is taught nothing of his may be spent.
class Refusal {
 public:
  static bool isAsked();          // a lesson holds a screen, the finger or a bubble before him
  std::optional<Vector2> next();  // where he taps, as a point of the screen
  void check();                   // throws if something is gone

 private:
  using Possessions = std::array<double, 8>;
  static Possessions owned();
  std::string m_lesson;
  Possessions m_before{};
  int m_taps = 0;
};
}  // namespace DevTools
