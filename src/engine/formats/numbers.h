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

// A number as a picture shows it. Halves are rounded away from zero.
//   N2  1,234.50    F2  1234.50    e4  1.2345e+003    D6  001234    X  4D2    R  to be read back exactly
// Other pictures are drawn: 0 is a digit, # a digit if there is one, "#,0" puts marks between groups. What
// stands around them is copied. After ";" comes the picture of negative numbers, then that of zero:
// "+0.0;-0.0".
std::string formatNumber(Number, std::string_view picture = {}, const Culture& = english);
