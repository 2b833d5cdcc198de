#include "engine/picture/dynamic_resolution.h"

#include <gtest/gtest.h>

TEST(DynamicResolution, IsLoweredWhileFramesAreSkippedAndRaisedAgainLater) {
  DynamicResolution resolution;
  const auto seconds = [&](int count, bool late) {
    for (int i = 0; i < count * 30; ++i) resolution.adaptToFrame(!late || i % 2);
  };
  EXPECT_EQ(resolution.scale(), 0.5f) << "the first second must take little memory";
  EXPECT_FALSE(resolution.hasSmoothEdges());
  seconds(1, false);
  EXPECT_EQ(resolution.scale(), 1);
  seconds(9, false);
  EXPECT_TRUE(resolution.hasSmoothEdges());
  seconds(1, true);
  EXPECT_EQ(resolution.scale(), 0.625f)
      << "half of the frames were skipped, so it must draw less than half of the pixels";
  EXPECT_FALSE(resolution.hasSmoothEdges());
  seconds(20, true);
  EXPECT_EQ(resolution.scale(), 0.5f) << "the resolution must never go below one half";
  seconds(10, false);
  EXPECT_EQ(resolution.scale(), 0.5f) << "the resolution must not go up again at once";
  seconds(200, false);
  EXPECT_EQ(resolution.scale(), 1);
  EXPECT_TRUE(resolution.hasSmoothEdges());
}

TEST(DynamicResolution, StartsLowUntilTheGraphicsCardHasKeptUpForASecond) {
  DynamicResolution resolution;
  for (int i = 0; i < 90; ++i) resolution.adaptToFrame(i % 2);
  EXPECT_EQ(resolution.scale(), 0.5f);
  for (int i = 0; i < 30; ++i) resolution.adaptToFrame(true);
  EXPECT_EQ(resolution.scale(), 1);
}
