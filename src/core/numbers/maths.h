#pragma once
#include <vector>

#include "engine/scene/vector.h"

// Returns the point at `v`, 0 to 1, on a curve from p0 to p2 that bends towards p1.
Vector3 QuadraticBezier(float v, Vector3 p0, Vector3 p1, Vector3 p2);

// Rounds to this many decimal places. Halves go to the even digit: 0.625 becomes 0.62.
float RoundToNumDecimals(float value, int numDecimals);

// Rounds to this many digits in all, such as 1234 to 1200. Only tests use it.
double RoundToSignificantDigits(double value, int digits);

// Splits an amount evenly; the last chunk also gets the remainder.
std::vector<double> splitEvenly(double totalAmount, int numChunks);
