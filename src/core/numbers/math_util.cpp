#include "core/numbers/math_util.h"

#include <algorithm>
#include <cmath>

namespace MathUtil {
Vector3 QuadraticBezier(float v, Vector3 p0, Vector3 p1, Vector3 p2) {
  return lerp(lerp(p0, p1, v), lerp(p1, p2, v), v);
}

float RoundToNumDecimals(float value, int numDecimals) {
  const float factor = std::pow(10.f, static_cast<float>(numDecimals));
  return std::nearbyint(value * factor) / factor;
}

double RoundToSignificantDigits(double value, int digits) {
  if (value == 0) return 0;
  const double unit = std::pow(10., std::floor(std::log10(std::abs(value))) + 1 - digits);
  return std::nearbyint(value / unit) * unit;
}

std::vector<double> DistributeValuesIntoChunksDouble(double totalAmount, int numChunks) {
  if (numChunks < 1) return {};
  const double chunk = std::floor(totalAmount / numChunks), rest = totalAmount - chunk * numChunks;
  std::vector<double> chunks(static_cast<size_t>(numChunks), chunk);
  if (!std::isnan(rest)) chunks.back() += rest;
  return chunks;
}
}  // namespace MathUtil
