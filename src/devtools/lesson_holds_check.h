#pragma once
#include <vector>

#include "devtools/expectation.h"

namespace DevTools {
// Checks that lessons give back what they take from the player: time, input, the place of the finger and of
// the speech bubble.
class LessonHoldsCheck {
 public:
  LessonHoldsCheck();
  void check();  // call it regularly; throws if something was not given back in time

 private:
  std::vector<Expectation> m_lent;
};
}  // namespace DevTools
