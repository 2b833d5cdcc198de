#pragma once
#include <string>

#include "engine/scene/event.h"

namespace DebugView {
// Taps skills in a boss fight, like players with different timing.
class DuelTaps {
 public:
  // `timing`: "none" taps no skill, "early" each one as soon as it is ready. "exact" interrupts the boss,
  // uses the others after that, and saves one for the next time. "late" does the same, but always taps too
  // late to interrupt the boss. "changes" saves no skill: if none is ready when the boss charges, it changes
  // to another monster and uses one of that monster's. Throws an error for other words.
  explicit DuelTaps(std::string timing);
  void update(double now);  // call this in each frame of the fight

 private:
  bool tap(bool savesOne) const;

  std::string m_timing;
  double m_now = 0, m_nextTap = 0;
  double m_opening;  // when the player last interrupted the boss, or was too late for it
  bool m_wasCharging = false;
  Subscription m_interruptions;
};
}  // namespace DebugView
