#pragma once
#include <string>
#include <string_view>

// A range from which random numbers are taken. Content writes it as "0.5,2".
struct Range {
  float from = 0, to = 0;

  Range() = default;
  Range(float always) : from(always), to(always) {}
  Range(float a, float b) : from(a), to(b) {}
  float at(float share) const { return from + (to - from) * share; }

  bool parse(std::string_view);
  std::string print() const;
  friend bool operator==(Range, Range) = default;
};
