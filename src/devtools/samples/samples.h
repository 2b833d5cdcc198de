#pragma once
#include <initializer_list>
#include <string_view>

// Samples are screens with example values, for pictures and tests. The command `popup NAME` opens one.
// Screens that need no values have no sample: `menu NAME` opens them.
namespace DevTools {
struct Sample {
  std::string_view name;
  void (*open)();
};
bool addSamples(std::initializer_list<Sample>);
}  // namespace DevTools
