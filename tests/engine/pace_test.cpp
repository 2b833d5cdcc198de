#include "engine/picture/pace.h"

#include <gtest/gtest.h>

TEST(Pace, DrawsCoarserWhileItIsLateAndTriesMoreCarefullyEachTime) {
  Pace pace;
  const auto seconds = [&](int count, bool late) {
    for (int i = 0; i < count * 30; ++i) pace.count(!late || i % 2);
  };
  EXPECT_EQ(pace.scale(), 0.5f) << "the first second takes little memory";
  EXPECT_FALSE(pace.smooth());
  seconds(1, false);
  EXPECT_EQ(pace.scale(), 1);
  seconds(9, false);
  EXPECT_TRUE(pace.smooth());
  seconds(1, true);
  EXPECT_EQ(pace.scale(), 0.625f) << "half the frames were late, so it draws less than half the pixels";
  EXPECT_FALSE(pace.smooth());
  seconds(20, true);
  EXPECT_EQ(pace.scale(), 0.5f) << "never coarser";
  seconds(10, false);
  EXPECT_EQ(pace.scale(), 0.5f) << "it does not jump back at once";
  seconds(200, false);
  EXPECT_EQ(pace.scale(), 1);
  EXPECT_TRUE(pace.smooth());
}

TEST(Pace, BeginsCoarseUntilTheGraphicsCardHasKeptUpForASecond) {
  Pace pace;
  for (int i = 0; i < 90; ++i) pace.count(i % 2);
  EXPECT_EQ(pace.scale(), 0.5f);
  for (int i = 0; i < 30; ++i) pace.count(true);
  EXPECT_EQ(pace.scale(), 1);
}
