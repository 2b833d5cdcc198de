#pragma once
#include <algorithm>

#include "engine/scene/routine.h"

// A timer that counts down in tick(). Rounding can cost one step more: 1 s in steps of 0.02 s takes 51 steps.
class ManualTimer {
 public:
  ManualTimer() = default;  // creates a timer that does not run
  explicit ManualTimer(float duration) { set(duration); }

  void set(float duration) {
    m_originalTimeSet = duration;
    reset();
  }
  void reset() {  // starts again with the same duration
    m_timeRemaining = m_originalTimeSet;
    m_idle = false;
  }
  void end() {
    m_timeRemaining = 0;
    m_idle = true;
  }
  bool tick(float dt) {  // lets `dt` seconds pass; returns true once, when the time is over
    if (m_idle) return false;
    m_timeRemaining -= dt;
    if (m_timeRemaining > 0) return false;
    end();
    return true;
  }
  // Adds seconds to the remaining time, up to the timer's duration. This can restart a timer that has ended.
  void addAndClamp(float addedSeconds) {
    const float sum = m_timeRemaining + addedSeconds;
    m_timeRemaining = sum < 0 ? 0 : std::min(sum, m_originalTimeSet);
    if (m_timeRemaining > 0) m_idle = false;
  }

  bool Idle() const { return m_idle; }
  float timeRemaining() const { return m_timeRemaining; }
  float timeElapsed() const { return m_originalTimeSet - m_timeRemaining; }
  float originalTimeSet() const { return m_originalTimeSet; }
  float normalizedProgress() const {  // share of the time that has passed; 1 if the duration is 0
    return m_originalTimeSet <= 0 ? 1 : std::clamp(timeElapsed() / m_originalTimeSet, 0.f, 1.f);
  }

 private:
  float m_originalTimeSet = 0, m_timeRemaining = 0;
  bool m_idle = true;
};

// Lets the timer run in real time, and waits until it has ended. Other code may set or end it meanwhile.
inline Wait tickUntilEndUnscaled(ManualTimer& timer, const Clock& clock) {
  return until([&] { return timer.Idle() || timer.tick(static_cast<float>(clock.unscaledDelta)); });
}

// Waits for `seconds`, but counts each frame as one fixed step, however long the frame takes.
inline Wait secondsInFixedFrames(float seconds, const Clock& clock) {
  ManualTimer timer;
  if (seconds > 0) timer.set(seconds);
  return until([timer, step = static_cast<float>(clock.fixedDelta)]() mutable {
    const bool over = timer.Idle();
    timer.tick(step);
    return over;
  });
}
