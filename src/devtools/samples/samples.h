#pragma once
#include <initializer_list>
#include <string_view>

// Screens with something to show, for pictures and tests: `popup NAME`. They lie by subject in this folder.
// One that needs to be told nothing is opened by `menu`.
namespace DevTools {
struct Sample {
  std::string_view name;
  void (*open)();
};
bool addSamples(std::initializer_list<Sample>);
}  // namespace DevTools
