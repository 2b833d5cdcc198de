#pragma once
#include <string>
#include <string_view>

// Distances from the four edges of a rectangle. Content writes one number for all four, or
// left,top,right,bottom.
struct Edges {
  float left = 0, top = 0, right = 0, bottom = 0;

  static constexpr std::string_view form = "one number, or left,top,right,bottom";
  bool parse(std::string_view);
  std::string print() const;
  friend bool operator==(const Edges&, const Edges&) = default;
};
