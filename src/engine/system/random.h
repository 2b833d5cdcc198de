#pragma once
#include <cstdint>

// A random number generator. The same seed gives the same numbers on every machine.
class Random {
 public:
  uint64_t state;  // save this number to continue later with the same random numbers

  explicit Random(uint64_t seed = 0);
  int whole(int from, int end);  // returns a number from `from` to `end` - 1; `from` if `end` is not greater
  float between(float from, float to);  // returns a number from `from` to `to`, both included
  double fraction();                    // returns a number from 0 to below 1

 private:
  uint32_t next();
};

// Returns the generator for everything that affects the game.
Random& gameRandom();
// Returns the generator for effects and sounds. With gameRandom(), a device that shows fewer effects would
// get other fights.
Random& cosmeticRandom();

// Returns the next random number, which is also the next state. Never change the formula: it decides where
// enemies appear.
uint32_t nextLehmerNumber(uint32_t state);
