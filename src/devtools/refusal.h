#pragma once
#include <array>
#include <optional>
#include <string>

#include "engine/scene/vector.h"

namespace DevTools {
// Simulates a player who refuses every lesson: taps "No, thanks", buttons that close a screen, and places
// without a button. Checks that such a player loses nothing during a lesson.
class Refusal {
 public:
  // Whether a lesson runs that the player can refuse now: the lesson's finger points at something, or a menu
  // is open.
  static bool hasLessonToRefuse();
  // Returns where the player taps next to refuse the lesson, in pixels. Empty if no place without a button
  // was found.
  std::optional<Vector2> next();
  // Throws if the player has spent something during a lesson.
  void check();

 private:
  using Possessions = std::array<double, 8>;
  static Possessions owned();
  std::string m_lesson;
  Possessions m_before{};
  int m_taps = 0;
};
}  // namespace DevTools
