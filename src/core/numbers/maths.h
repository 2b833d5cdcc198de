#pragma once
#include <vector>

#include "engine/scene/vector.h"

// The way of what is thrown: from p0 towards p1, bending to p2. Beyond 0 and 1 it goes on.
Vector3 QuadraticBezier(float v, Vector3 p0, Vector3 p1, Vector3 p2);

// To so many digits behind the point; of halves to the even one: 0.625 is 0.62.
float RoundToNumDecimals(float value, int numDecimals);

// Halves go to the even neighbour, too: with two digits 125 is 120.
double RoundToSignificantDigits(double value, int digits);

// Equal whole parts, and the last one has the rest as well: 10 in 3 are 3, 3 and 4.
std::vector<double> distributeValuesIntoChunks(double totalAmount, int numChunks);
