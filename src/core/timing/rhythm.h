#pragma once
#include "core/timing/manual_timer.h"

// Returns true each time the timer runs out, and starts it again. If a frame comes late, the next period is
// shorter by that time, so that the rhythm is kept.
inline bool tickRepeating(ManualTimer& timer, float dt) {
  // In seconds. A timer that has no more than this left counts as ended, because the rounding errors of many
  // small steps add up.
  constexpr float nearlyNothing = 1e-4f;
  const float late = dt - timer.timeRemaining();
  if (timer.Idle() || late < -nearlyNothing) return timer.tick(dt);
  timer.reset();
  timer.addAndClamp(-late);
  return true;
}
