#pragma once
#include <initializer_list>
#include <string_view>

namespace DevTools {
// A screen with example values, which the command `popup NAME` opens.
struct Sample {
  std::string_view name;
  void (*open)();
};
bool addSamples(std::initializer_list<Sample>);
}  // namespace DevTools
