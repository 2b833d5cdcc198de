#pragma once
#include <cstdint>

// A random number generator. The same seed gives the same numbers on every machine.
class Random {
 public:
  uint64_t state;  // save this number to continue later with the same random numbers

  explicit Random(uint64_t seed = 0);
  // Returns a number from `from` to `below` - 1; `from` if `below` is not greater.
  int whole(int from, int below);
  float between(float from, float to);  // returns a number from `from` to `to`, both included
  double fraction();                    // returns a number from 0 to below 1

 private:
  uint32_t next();
};

// Returns the generator for random events that affect the game, such as critical hits.
Random& gameRandom();
// Returns a separate random generator for effects, so that they do not change the random numbers of the
// fight.
Random& cosmeticRandom();

// Returns the next random number, which is also the next state. Never change the formula: it decides where
// enemies appear.
uint32_t LCGParkMiller(uint32_t state);
