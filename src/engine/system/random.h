#pragma once
#include <cstdint>

// Chance that a seed repeats, the same on every machine. The state is all there is to save.
class Random {
 public:
  uint64_t state;

  explicit Random(uint64_t seed = 0);
  int whole(int from, int end);         // `end` is excluded; with nothing between them: `from`
  float between(float from, float to);  // both ends included
  double fraction();                    // from 0, and below 1

 private:
  uint32_t next();
};

// The generator that the whole game shares.
Random& gameRandom();
// For what is only seen or heard: how much of that there is depends on the device, and must change nothing in
// the game.
Random& cosmeticRandom();

// The next state of the small generator by which enemies find their way: its numbers are part of the game.
uint32_t lehmerStep(uint32_t state);
