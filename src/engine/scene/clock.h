#pragma once
#include <cstdint>

// All time of the game, in seconds. Only the loop advances it; a test may too.
struct Clock {
  int64_t frame = 0;
  double scale = 1;    // a pause is 0.001, never 0
  bool holds = false;  // the game is put away or ends: frames still serve a save, and game time stands still
  double fixedDelta = 0.02;   // the longest step: each frame has as many equal ones as it needs
  double longestFrame = 0.2;  // a slower frame slows the game down

  double delta = 0;  // of this frame, scaled; inside a step, of that one
  double unscaledDelta = 0;
  double time = 0;  // sum of delta
  double unscaledTime = 0;
  double fixedTime = 0;  // sum of steps: behind `time` by less than a thousandth of a second

  double utc = 0;  // seconds since 1970, read once a frame; in repeatable runs it goes with the frames
};
