#pragma once
#include <vector>

#include "devtools/expectation.h"

namespace DevTools {
// Checks that no lesson stops the time, blocks input, or shows its finger or a speech bubble for too long.
class LessonHoldsCheck {
 public:
  LessonHoldsCheck();
  // Throws if the time has been stopped, input blocked, or the finger or a speech bubble shown for too long.
  // Call it regularly.
  void check();

 private:
  std::vector<Expectation> m_lent;
};
}  // namespace DevTools
