#include <gtest/gtest.h>

#include "core/numbers/double_utils.h"

TEST(Amounts, StopAtTheLargestNumber) {
  constexpr double largest = std::numeric_limits<double>::max(),
                   infinite = std::numeric_limits<double>::infinity();
  EXPECT_EQ(DoubleUtils::OverflowCheckedAddition(1.5, 2), 3.5);
  EXPECT_EQ(DoubleUtils::OverflowCheckedAddition(largest, largest), largest);
  EXPECT_EQ(DoubleUtils::OverflowCheckedAddition(-infinite, 1), -largest);
  EXPECT_EQ(DoubleUtils::OverflowCheckedMultiplication(1e200, -1e200), -largest);
  EXPECT_TRUE(std::isnan(DoubleUtils::OverflowCheckedMultiplication(0, infinite)));
  EXPECT_EQ(loggedErrors("One of the passed values is infinity"), 2);
}
