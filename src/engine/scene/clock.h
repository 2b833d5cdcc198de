#pragma once
#include <cstdint>

// The game's times, in seconds. Scene::frame() advances them; the loop sets `utc`.
struct Clock {
  int64_t frame = 0;
  double scale = 1;  // how fast game time passes, 1 is normal; a pause is 0.001, never 0
  // The app is in the background or ends. If frames still run then, to finish a save, game time stands still.
  bool holds = false;
  double fixedDelta = 0.02;   // the longest step; each frame is divided into equal steps
  double longestFrame = 0.2;  // a frame that takes longer counts as this, so the game slows down

  double delta = 0;          // game time of this frame; during a step, of that step
  double unscaledDelta = 0;  // real time of this frame
  double time = 0;           // game time since the start: the sum of all `delta`
  double unscaledTime = 0;
  double fixedTime = 0;  // game time in steps; less than 0.001 behind `time`

  double utc = 0;  // seconds since 1970, read once a frame; in repeatable runs it advances with the frames
};
