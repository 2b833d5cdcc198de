#pragma once
#include <vector>

#include "devtools/expectation.h"

namespace DevTools {
// Checks that no lesson stops the time, blocks input, or shows its finger or a speech bubble for too long.
class LessonHoldsCheck {
 public:
  LessonHoldsCheck();
  // Throws if one of these lasts too long: stopped time, blocked input, a visible finger or speech bubble.
  // Call it regularly.
  void check();

 private:
  std::vector<Expectation> m_lent;
};
}  // namespace DevTools
