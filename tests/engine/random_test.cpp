#include "engine/system/random.h"

#include "engine/scene/vector.h"

TEST(Random, IsTheSameOnEveryMachine) {
  Random random(42);
  EXPECT_EQ(random.whole(0, 1000), 761);
  EXPECT_EQ(random.whole(-5, 2'000'000'000), 836174563);
  EXPECT_FLOAT_EQ(random.between(-1, 1), -0.10376901f);
  EXPECT_DOUBLE_EQ(random.fraction(), 0.2661335177253932);
}

TEST(Random, GoesOnFromASavedState) {
  Random random(7);
  random.whole(0, 10);
  const uint64_t saved = random.state;
  const double next = random.fraction();
  Random other;
  other.state = saved;
  EXPECT_EQ(other.fraction(), next);
}

TEST(Random, StaysWithinItsBounds) {
  Random random;
  int seen[3] = {};
  for (int i = 0; i < 3000; ++i) ++seen[random.whole(5, 8) - 5];
  for (int count : seen) EXPECT_NEAR(count, 1000, 120);
  EXPECT_EQ(random.whole(5, 5), 5);
  EXPECT_EQ(random.whole(5, 2), 5);
  const int wide = random.whole(INT_MIN, INT_MAX);
  EXPECT_LT(wide, INT_MAX);
  EXPECT_EQ(random.between(0.1f, 0.1f), 0.1f);
  for (int i = 0; i < 1000; ++i) {
    const float number = random.between(24, 26);
    EXPECT_TRUE(number >= 24 && number <= 26) << number;
    EXPECT_LT(random.fraction(), 1);
  }
}

TEST(Random, LehmerStepsMatchKnownValues) {
  uint32_t state = 43;
  for (uint32_t expected : {3427287157u, 4192394099u, 4212604635u, 1166116228u}) {
    state = LCGParkMiller(state);
    EXPECT_EQ(state, expected);
  }
}
