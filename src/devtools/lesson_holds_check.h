#pragma once
#include <vector>

#include "devtools/expectation.h"

namespace DevTools {
// Checks that lessons do not go on for too long with what they do to the player: stop the time, block input,
// and show a finger or a speech bubble.
class LessonHoldsCheck {
 public:
  LessonHoldsCheck();
  void check();  // call it regularly; throws if something has lasted too long

 private:
  std::vector<Expectation> m_lent;
};
}  // namespace DevTools
