#pragma once
#include <vector>

#include "devtools/absence.h"

namespace DevTools {
// What lessons borrow while somebody plays: time, his touch, the finger, the bubble.
class Borrowed {
 public:
  Borrowed();
  void check();  // again and again: throws if one of them is not given back

 private:
  std::vector<Absence> m_lent;
};
}  // namespace DevTools
