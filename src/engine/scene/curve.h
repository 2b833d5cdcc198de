#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/colour.h"

// A value that depends on another, mostly on time. Before the first key and behind the last it stays as it is
// there. As a text: time:value for each key, or time:value:slope. Without a slope the way to the next key is
// straight.
//   0:0.2,1:1      0:0:0,0.5:1:0,1:0:0
struct Curve {
  struct Key {
    float time = 0, value = 0;
    float slope = straight;
  };
  static constexpr float straight = 1e30f;
  std::vector<Key> keys;  // by time

  float at(float time) const;  // 0 without keys

  static constexpr std::string_view form = "time:value,time:value in the order of time";
  bool parse(std::string_view);
  std::string print() const;
};

// Colours from left to right, 0 to 1. As a text: 0:ffc62e,1:ink.
struct ColourGradient {
  struct Key {
    float time = 0;
    Colour colour;
  };
  std::vector<Key> keys;  // by time

  Colour at(float time) const;  // white without keys

  static constexpr std::string_view form = "time:colour,time:colour in the order of time";
  bool parse(std::string_view);
  std::string print() const;
};
