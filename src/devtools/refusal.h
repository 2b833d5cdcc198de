#pragma once
#include <array>
#include <optional>
#include <string>

#include "engine/scene/vector.h"

namespace DebugView {
// Simulates a player who refuses every lesson, and checks that he spends nothing but coins.
class Refusal {
 public:
  // Whether a lesson is running and waits for a tap: its finger points at something, or a menu is open.
  static bool isLessonWaitingForTap();
  // Returns the position, in pixels, of the next tap by a player who ignores the lesson; empty if none was
  // found.
  std::optional<Vector2> nextTap();
  // Throws if the player has spent gems or another currency during a lesson that he refuses.
  void check();

 private:
  using Possessions = std::array<double, 7>;
  static Possessions currentPossessions();
  std::string m_lesson;
  Possessions m_before{};
  int m_taps = 0;
};
}  // namespace DebugView
