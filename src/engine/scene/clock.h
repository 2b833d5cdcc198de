#pragma once
#include <cstdint>

// The game's times, in seconds. Scene::frame() advances them; the loop sets `utc`.
struct Clock {
  int64_t frame = 0;
  double scale = 1;  // how fast game time passes, 1 is normal; a pause is 0.001, never 0
  // True while the app is in the background or the program is ending. Game time then almost stands still.
  bool holds = false;
  // Seconds of the longest physics step; a frame is divided into equal steps, none longer than this.
  double fixedDelta = 0.02;
  double longestFrame = 0.2;  // seconds; a longer frame counts as this long, so the game slows down

  // Game time that this frame takes. During the physics steps: game time that one step takes.
  double delta = 0;
  double unscaledDelta = 0;  // real time that this frame takes, at most `longestFrame`
  double time = 0;           // game time since the start: the sum of all `delta`
  double unscaledTime = 0;
  double fixedTime = 0;  // game time up to the end of the last physics step

  // Seconds since 1970. Can differ from the real time, for example in tests.
  double utc = 0;
};
