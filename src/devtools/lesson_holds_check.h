#pragma once
#include <vector>

#include "devtools/expectation.h"

namespace DevTools {
// Checks that no lesson holds up the game for too long.
class LessonHoldsCheck {
 public:
  LessonHoldsCheck();
  // Throws if a lesson holds up the game for too long. Call it regularly.
  void check();

 private:
  std::vector<Expectation> m_lent;
};
}  // namespace DevTools
