#pragma once
#include <vector>

#include "devtools/expectation.h"

namespace DevTools {
// Checks that no lesson stops the time, blocks input, or shows its finger or a speech bubble for too long.
class LessonHoldsCheck {
 public:
  LessonHoldsCheck();
  void check();  // call it regularly; throws if something has lasted too long

 private:
  std::vector<Expectation> m_lent;
};
}  // namespace DevTools
