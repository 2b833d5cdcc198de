#pragma once
#include <algorithm>

#include "player/time/server_time.h"

namespace GameLogic {
// A countdown in server time. It also runs while the game is closed.
struct PersistentTimer {
  double durationSeconds = 0;
  int64_t resetTimestampSeconds = 0;  // the server time at which the countdown was started

  void set(int64_t serverTimeOfStart) { resetTimestampSeconds = serverTimeOfStart; }
  double secondsElapsedSinceReset() const {
    return static_cast<double>(serverTime() - resetTimestampSeconds);
  }
  double timeRemainingSeconds() const { return std::max(0.0, durationSeconds - secondsElapsedSinceReset()); }
  // Despite its name, returns the share of the countdown that has passed, from 0 to 1.
  float timeRemainingNormalized() const {
    return static_cast<float>(std::clamp(secondsElapsedSinceReset() / durationSeconds, 0.0, 1.0));
  }
};
}  // namespace GameLogic
