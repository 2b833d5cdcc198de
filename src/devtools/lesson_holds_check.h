#pragma once
#include <vector>

#include "devtools/expectation.h"

namespace DebugView {
// Checks that no lesson stops the time, blocks input, or shows its finger or a speech bubble for too long.
class LessonHoldsCheck {
 public:
  LessonHoldsCheck();
  // Throws if time is stopped or slowed, input blocked, or a lesson's finger or speech bubble shown for too
  // long. Call it regularly.
  void check();

 private:
  std::vector<Expectation> m_lent;
};
}  // namespace DebugView
