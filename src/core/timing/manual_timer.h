#pragma once
#include <algorithm>

#include "engine/scene/routine.h"

// Counts down only when its owner ticks it, with a step of the owner's choice: 1 s in steps of 0.02 takes 51
// of them, for the remainder is a float.
class ManualTimer {
 public:
  ManualTimer() = default;  // idle
  explicit ManualTimer(float duration) { set(duration); }

  void set(float duration) {
    m_originalTimeSet = duration;
    reset();
  }
  void reset() {  // runs again with the same duration
    m_timeRemaining = m_originalTimeSet;
    m_idle = false;
  }
  void end() {
    m_timeRemaining = 0;
    m_idle = true;
  }
  bool tick(float dt) {  // yes once, when it runs out
    if (m_idle) return false;
    m_timeRemaining -= dt;
    if (m_timeRemaining > 0) return false;
    end();
    return true;
  }
  // Between nothing and the duration. An idle timer runs on if there is time again; one that has none left
  // ends with its next tick.
  void addAndClamp(float addedSeconds) {
    const float sum = m_timeRemaining + addedSeconds;
    m_timeRemaining = sum < 0 ? 0 : std::min(sum, m_originalTimeSet);
    if (m_timeRemaining > 0) m_idle = false;
  }

  bool Idle() const { return m_idle; }
  float timeRemaining() const { return m_timeRemaining; }
  float timeElapsed() const { return m_originalTimeSet - m_timeRemaining; }
  float originalTimeSet() const { return m_originalTimeSet; }
  float normalizedProgress() const {  // 0 to 1
    return m_originalTimeSet <= 0 ? 1 : std::clamp(timeElapsed() / m_originalTimeSet, 0.f, 1.f);
  }

 private:
  float m_originalTimeSet = 0, m_timeRemaining = 0;
  bool m_idle = true;
};

// Waits until it has run out by real time. Whoever sets or ends it meanwhile is obeyed.
inline Wait tickUntilEndUnscaled(ManualTimer& timer, const Clock& clock) {
  return until([&] { return timer.Idle() || timer.tick(static_cast<float>(clock.unscaledDelta)); });
}

// A delay that lasts so many frames, however long these take: each counts as one fixed step.
inline Wait countdown(float seconds, const Clock& clock) {
  ManualTimer timer;
  if (seconds > 0) timer.set(seconds);
  return until([timer, step = static_cast<float>(clock.fixedDelta)]() mutable {
    const bool over = timer.Idle();
    timer.tick(step);
    return over;
  });
}
