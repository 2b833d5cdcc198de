#pragma once
#include "core/timing/manual_timer.h"

// Returns true each time the timer runs out, and starts it again. If a frame comes late, the next period is
// shorter by that time, so that the rhythm is kept.
inline bool tickRepeating(ManualTimer& timer, float dt) {
  // Seconds by which the timer may still run; allows for the rounding errors of many small steps.
  constexpr float nearlyNothing = 1e-4f;
  const float late = dt - timer.timeRemaining();
  if (timer.Idle() || late < -nearlyNothing) return timer.tick(dt);
  timer.reset();
  timer.addAndClamp(-late);
  return true;
}
