#include "engine/motion/easing.h"

#include <gtest/gtest.h>

using Easing::Apply;
using Easing::Function;

TEST(Easing, EveryCurveRunsFromItsStartToItsEnd) {
  for (auto& [name, number] : namesOf(Function{})) {
    const auto curve = static_cast<Function>(number);
    const float start = curve == Function::WEIGHTED_AVERAGE ? 0.5f : curve == Function::INV_SIN ? 1 : 0;
    EXPECT_NEAR(Apply(0, curve), start, 1e-6) << name;
    EXPECT_NEAR(Apply(1, curve), curve == Function::INV_SIN ? 0 : 1, 1e-6) << name;
  }
  EXPECT_EQ(Apply(0.5f, Function(21)), 0);
  EXPECT_EQ(Apply(0.5f, Function(-1)), 0);
}

TEST(Easing, CurvesKeepTheirNumbersAndShapes) {
  // The values of each curve at progress 0.25, 0.5 and 0.75, in the order of Easing::Function.
  const float middle[21][3] = {{0.25f, 0.5f, 0.75f},
                               {0.15625f, 0.5f, 0.84375f},
                               {0.0625f, 0.25f, 0.5625f},
                               {0.4375f, 0.75f, 0.9375f},
                               {0.015625f, 0.125f, 0.421875f},
                               {0.578125f, 0.875f, 0.984375f},
                               {0.00390625f, 0.0625f, 0.31640625f},
                               {0.68359375f, 0.9375f, 0.99609375f},
                               {0.0009765625f, 0.03125f, 0.23730469f},
                               {0.76269531f, 0.96875f, 0.99902344f},
                               {0.38268343f, 0.70710678f, 0.92387953f},
                               {0.61731657f, 0.29289322f, 0.07612047f},
                               {0.625f, 0.75f, 0.875f},
                               {0.109375f, 0.375f, 0.703125f},
                               {0.8174097f, 1.0876975f, 1.0641366f},
                               {0.47265625f, 0.765625f, 0.97265625f},
                               {-0.06413656f, -0.0876975f, 0.18259031f},
                               {-0.09968184f, 0.5f, 1.0996818f},
                               {0.91161165f, 1.015625f, 1.0055243f},
                               {0.0055242716f, 0.03125f, 0.1767767f},
                               {0.8232233f, 0.96875f, 0.99447573f}};
  for (int number = 0; number < 21; ++number) {
    for (int quarter = 1; quarter <= 3; ++quarter) {
      EXPECT_NEAR(Apply(quarter / 4.0f, Function(number)), middle[number][quarter - 1], 2e-6)
          << number << " at " << quarter / 4.0;
    }
  }
  EXPECT_EQ(Apply(1.5f, Function::LINEAR), 1.5f);
  EXPECT_EQ(Easing::Smoothstep(0.25f, 0), Easing::Smoothstep(0.25f, 1));
  EXPECT_EQ(Easing::Smoothstep(0.25f, 9), Easing::Smoothstep(0.25f, 5));
}
