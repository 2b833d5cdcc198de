#include "engine/scene/curve.h"

#include <gtest/gtest.h>

#include "engine/scene/vector.h"

TEST(Curve, PassesThroughItsKeysAndIsConstantBeyondThem) {
  Curve curve;
  EXPECT_EQ(curve.at(1), 0);
  ASSERT_TRUE(curve.parse("0:1,1:3,2:3:0,3:5:0"));
  const std::pair<float, float> points[] = {{-1, 1}, {0.5f, 2}, {1, 3}, {1.5f, 3}, {2, 3}, {2.5f, 4}, {9, 5}};
  for (const auto& [time, value] : points) EXPECT_FLOAT_EQ(curve.at(time), value) << time;
  EXPECT_LT(curve.at(2.1f), 3.1f);  // the curve's slope at time 2 is 0, so it rises slowly at first
  EXPECT_EQ(curve.print(), "0:1,1:3,2:3:0,3:5:0");
  EXPECT_TRUE(Curve().parse(""));
  for (const auto* slip : {"0", "0:", "0:1,", "1:0,0:1", "0:1:2:3", "a:1"})
    EXPECT_FALSE(curve.parse(slip)) << slip;
  EXPECT_EQ(curve.keys.size(), 4u);  // a text that cannot be parsed leaves the curve unchanged
}

TEST(ColourGradient, MixesTheColoursOfItsKeys) {
  ColourGradient gradient;
  EXPECT_EQ(gradient.at(0.5f), Colour());
  ASSERT_TRUE(gradient.parse("0:000000,0.5:ff0000,1:ff000000"));
  EXPECT_FLOAT_EQ(gradient.at(0.25f).r, 0.5f);
  EXPECT_FLOAT_EQ(gradient.at(0.75f).a, 0.5f);
  EXPECT_EQ(gradient.print(), "0:000000,0.5:ff0000,1:ff000000");
  EXPECT_FALSE(gradient.parse("0:nocolour"));
}

TEST(Quaternion, ParsesAnglesInDegrees) {
  Quaternion turn;
  ASSERT_TRUE(turn.parse("0,90,0"));
  EXPECT_NEAR((turn * Vector3{0, 0, 1}).x, 1, 1e-6);
  ASSERT_TRUE(turn.parse("90"));  // a single angle is a rotation around the z axis
  EXPECT_NEAR((turn * Vector3{1, 0, 0}).y, 1, 1e-6);
  for (const auto* slip : {"", "1,2", "1,2,3,4", "a"}) EXPECT_FALSE(turn.parse(slip)) << slip;
}
