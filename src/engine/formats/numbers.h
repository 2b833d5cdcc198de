#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "engine/formats/culture.h"

struct Number {
  bool whole;
  int64_t integer = 0;
  double real = 0;

  Number(std::integral auto n) : whole(std::in_range<int64_t>(n)) {
    if (whole)
      integer = static_cast<int64_t>(n);
    else
      real = static_cast<double>(n);
  }
  Number(double n) : whole(false), real(n) {}
  Number(float n);
};

// Returns a number as text in the given format. Halves are rounded away from zero. These formats have names;
// the examples show 1234.5, and for D6 and X 1234:
//   N2  1,234.50    F2  1234.50    e4  1.2345e+003    D6  001234    X  4D2    R  to be read back exactly
// A format can also be a pattern: 0 stands for a digit, # for a digit that is left out if it is not needed,
// and "#,0" separates groups of three digits. Negative numbers and zero can have patterns of their own, as in
// "+0.0;-0.0;0".
std::string formatNumber(Number, std::string_view format = {}, const Culture& = english);
