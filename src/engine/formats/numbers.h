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

// Formats a number: "N2" and "#,0.00" both turn 1234.5 into 1,234.50; numbers.cpp has all formats. Rounds
// halves away from zero.
std::string formatNumber(Number, std::string_view format = {}, const Culture& = english);
