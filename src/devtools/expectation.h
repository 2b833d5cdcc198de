#pragma once
#include <functional>
#include <optional>

namespace DevTools {
// Something that comes back by itself, unless the game has lost it: the player's touch, the fight.
struct Expectation {
  const char* what;
  std::function<bool()> isHere;
  double patience;                   // seconds
  std::optional<double> since = {};  // when it was missed first

  bool isLost(double now) {
    if (isHere())
      since.reset();
    else if (!since)
      since = now;
    return since && now - *since > patience;
  }
};
}  // namespace DevTools
