#pragma once
#include <initializer_list>
#include <string_view>

// Samples: screens with something to show, for pictures and tests. `popup NAME` opens one. Each file in this
// folder has those of one subject. Screens that need no values have no sample: `menu NAME` opens them.
namespace DevTools {
struct Sample {
  std::string_view name;
  void (*open)();
};
bool addSamples(std::initializer_list<Sample>);
}  // namespace DevTools
