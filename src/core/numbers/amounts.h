#pragma once
#include <algorithm>
#include <cmath>
#include <limits>
#include <string>

#include "engine/system/log.h"

// Sums and products of coins and costs, which grow without end: they stay at the largest number there is and
// never become infinite.
inline double clampToFinite(double amount) {
  constexpr double largest = std::numeric_limits<double>::max();
  return std::clamp(amount, -largest, largest);
}

// An infinite amount has been reckoned without these: that is logged.
inline void expectFinite(const char* where, double a, double b) {
  if (std::isinf(a) || std::isinf(b))
    logError(std::string("DoubleUtils : ") + where + " - One of the passed values is infinity!! in_a - " +
             std::to_string(a) + " - in_b - " + std::to_string(b));
}
inline double OverflowCheckedAddition(double a, double b) {
  expectFinite("OverflowCheckedAddition", a, b);
  return clampToFinite(a + b);
}
inline double OverflowCheckedMultiplication(double a, double b) {
  expectFinite("OverflowCheckedMultiplication", a, b);
  return clampToFinite(a * b);
}
