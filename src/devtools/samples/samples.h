#pragma once
#include <initializer_list>
#include <string_view>

namespace DebugView {
// A screen with example values, for pictures and tests. The command `popup NAME` opens it.
struct Sample {
  std::string_view name;
  void (*open)();
};
bool addSamples(std::initializer_list<Sample>);
}  // namespace DebugView
