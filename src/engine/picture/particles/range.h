#pragma once
#include <string>
#include <string_view>

// A range from which a random number is taken. Content writes "0.5,2", or "0.5" for always the same number.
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
