#pragma once
#include <vector>

#include "devtools/expectation.h"

namespace DevTools {
// What lessons borrow while somebody plays: time, his touch, the finger, the bubble.
class LessonHoldsCheck {
 public:
  LessonHoldsCheck();
  void check();  // again and again: throws if one of them is not given back

 private:
  std::vector<Expectation> m_lent;
};
}  // namespace DevTools
