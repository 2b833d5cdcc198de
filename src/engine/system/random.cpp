#include "engine/system/random.h"

#include <algorithm>

// Never merge a multiplication and an addition: machines that can do it would get other random numbers.
#pragma clang fp contract(off)

// Returns the next number of the generator PCG, which has a state of 64 bits and results of 32 bits.
uint32_t Random::next() {
  const uint64_t old = state;
  state = old * 6364136223846793005u + 1442695040888963407u;
  const uint32_t mixed = static_cast<uint32_t>(((old >> 18) ^ old) >> 27), turn = old >> 59;
  return mixed >> turn | mixed << (-turn & 31);
}

Random::Random(uint64_t seed) : state(seed + 1442695040888963407u) { next(); }

int Random::whole(int from, int below) {
  if (below <= from) return from;
  const uint64_t count = static_cast<int64_t>(below) - from;
  return static_cast<int>(from + static_cast<int64_t>(next() * count >> 32));
}

float Random::between(float from, float to) {
  const float share = static_cast<float>(next() >> 8) / 0xffffff;
  return std::clamp(from * (1 - share) + to * share, std::min(from, to), std::max(from, to));
}

double Random::fraction() { return next() / 4294967296.0; }

Random& gameRandom() {
  static Random dice;
  return dice;
}

Random& cosmeticRandom() {
  static Random dice(1);
  return dice;
}

uint32_t LCGParkMiller(uint32_t state) {
  return static_cast<uint32_t>(uint64_t{state} * 279470273 % 4294967291);
}
