#pragma once
#include <cstdint>
#include <vector>

#include "engine/scene/vector.h"

// Calculations over plain numbers and points.
namespace MathUtil {
// Returns the point at `v` on a curve from p0 (v = 0) to p2 (v = 1) that bends towards p1.
Vector3 QuadraticBezier(float v, Vector3 p0, Vector3 p1, Vector3 p2);

// Rounds to this many decimal places. Halves go to the even digit: 0.625 becomes 0.62.
float RoundToNumDecimals(float value, int numDecimals);

// Rounds to this many digits in all. Halves go to the even digit: with two digits, 125 becomes 120. Only
// tests use it.
double RoundToSignificantDigits(double value, int digits);

// Splits an amount into equal whole numbers. The last one also gets the remainder: 10 in 3 chunks are 3, 3
// and 4.
std::vector<double> DistributeValuesIntoChunksDouble(double totalAmount, int numChunks);

// Returns a number from `min` to `max` that `random_value` decides: the same value gives the same number.
constexpr int RandomFromRange(int min, int max, uint32_t random_value) {
  return static_cast<int>(min + random_value % (int64_t{max} - min + 1));
}
}  // namespace MathUtil
