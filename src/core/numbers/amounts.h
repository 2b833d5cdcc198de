#pragma once
#include <algorithm>
#include <limits>

// Sums and products of coins and costs, which grow without end: they stay at the largest number there is and
// never become infinite.
inline double withinRange(double amount) {
  constexpr double largest = std::numeric_limits<double>::max();
  return std::clamp(amount, -largest, largest);
}
inline double OverflowCheckedAddition(double a, double b) { return withinRange(a + b); }
inline double OverflowCheckedMultiplication(double a, double b) { return withinRange(a * b); }
