#pragma once
#include "core/timing/manual_timer.h"

// Returns true each time the timer runs out, and starts it again.
inline bool tickRepeating(ManualTimer& timer, float dt) {
  // Seconds that a timer may have left when it ends: the rounding errors of many small steps add up.
  constexpr float nearlyNothing = 1e-4f;
  const float late = dt - timer.timeRemaining();
  if (timer.Idle() || late < -nearlyNothing) return timer.tick(dt);
  timer.reset();
  // Shorten the next period by the time that this frame was late, to keep the rhythm.
  timer.addAndClamp(-late);
  return true;
}
