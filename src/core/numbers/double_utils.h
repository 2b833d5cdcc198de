#pragma once
#include <algorithm>
#include <cmath>
#include <limits>
#include <string>

#include "engine/system/log.h"

// Sums and products of amounts, which never become infinite.
namespace DoubleUtils {
// Limits an amount to the largest finite number. Coins and costs grow without end, and would become infinite.
inline double clampToFinite(double amount) {
  constexpr double largest = std::numeric_limits<double>::max();
  return std::clamp(amount, -largest, largest);
}

// Logs an error if `a` or `b` is infinite: such an amount was computed without the functions of this file.
inline void logIfInfinite(const char* where, double a, double b) {
  if (std::isinf(a) || std::isinf(b))
    logError(std::string("DoubleUtils : ") + where + " - One of the passed values is infinity!! in_a - " +
             std::to_string(a) + " - in_b - " + std::to_string(b));
}
inline double OverflowCheckedAddition(double a, double b) {
  logIfInfinite("OverflowCheckedAddition", a, b);
  return clampToFinite(a + b);
}
inline double OverflowCheckedMultiplication(double a, double b) {
  logIfInfinite("OverflowCheckedMultiplication", a, b);
  return clampToFinite(a * b);
}
}  // namespace DoubleUtils
