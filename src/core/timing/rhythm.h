#pragma once
#include "core/timing/manual_timer.h"

// Yes each time the timer runs out, and it runs on. What comes again and again keeps its rhythm so: the next
// time comes as much sooner as this one came late.
inline bool tickRepeating(ManualTimer& timer, float dt) {
  constexpr float nearlyNothing = 1e-4f;  // what many small steps leave over
  const float late = dt - timer.timeRemaining();
  if (timer.Idle() || late < -nearlyNothing) return timer.tick(dt);
  timer.reset();
  timer.addAndClamp(-late);
  return true;
}
