#pragma once
#include <cstdint>

// The game's times, in seconds. Scene::frame() advances them; the loop sets `utc`.
struct Clock {
  int64_t frame = 0;
  // Speed of game time, 1 is normal. In a pause it is 0.001, because code divides by `delta`.
  double scale = 1;
  bool holds = false;         // stops game time while the app is in the background or quits
  double fixedDelta = 0.02;   // longest physics step, in seconds; a frame is divided into equal steps
  double longestFrame = 0.2;  // seconds; a longer frame counts as this long, so the game slows down

  double delta = 0;          // game time of this frame; during physics steps, that of one step
  double unscaledDelta = 0;  // real time that this frame takes, at most `longestFrame`
  double time = 0;           // game time since the start: the sum of all `delta`
  double unscaledTime = 0;
  double fixedTime = 0;  // game time up to the end of the last physics step

  double utc = 0;  // seconds since 1970; not the real time in runs with a fixed frame length
};
