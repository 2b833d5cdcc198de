#pragma once
#include <cstdint>

// A random number generator. The same seed gives the same numbers on every machine. `state` is all that has
// to be saved to continue later.
class Random {
 public:
  uint64_t state;

  explicit Random(uint64_t seed = 0);
  int whole(int from, int end);  // returns a number from `from` to `end` - 1; `from` if `end` is not greater
  float between(float from, float to);  // returns a number from `from` to `to`, both included
  double fraction();                    // returns a number from 0 to below 1

 private:
  uint32_t next();
};

// Returns the generator for everything that affects the game.
Random& gameRandom();
// Returns the generator for what is only seen or heard. With gameRandom(), such effects would make the game
// differ between devices.
Random& cosmeticRandom();

// Returns the next number of a simple random generator (Lehmer), which is also its next state. These numbers
// decide where enemies appear, so they must stay the same.
uint32_t nextLehmerNumber(uint32_t state);
