#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/colour.h"

// A value that depends on a number, such as the time. As a text, keys are time:value or time:value:slope:
// "0:0.2,1:1".
struct Curve {
  struct Key {
    float time = 0, value = 0;
    float slope = straight;
  };
  static constexpr float straight = 1e30f;
  std::vector<Key> keys;  // sorted by time

  float at(float time) const;  // returns 0 if there are no keys

  static constexpr std::string_view form = "time:value,time:value in the order of time";
  bool parse(std::string_view);
  std::string print() const;
};

// Colours that blend into each other from 0 to 1, for example across a ribbon. As a text: 0:ffc62e,1:ink.
struct ColourGradient {
  struct Key {
    float time = 0;
    Colour colour;
  };
  std::vector<Key> keys;  // sorted by time

  Colour at(float time) const;  // returns white if there are no keys

  static constexpr std::string_view form = "time:colour,time:colour in the order of time";
  bool parse(std::string_view);
  std::string print() const;
};
