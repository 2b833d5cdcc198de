#pragma once
#include <functional>
#include <optional>

namespace DebugView {
// Something that may be missing for a while but must come back, such as the player's input or the fight.
struct Expectation {
  const char* what;
  std::function<bool()> isHere;
  double patience;                   // seconds for which isHere() may return false
  std::optional<double> since = {};  // when the expected thing went missing; none: it is not missing

  // Whether the expected thing has been missing for too long. Call this regularly: the time counts from the
  // first call that finds the thing missing.
  bool isMissingTooLong(double now) {
    if (isHere())
      since.reset();
    else if (!since)
      since = now;
    return since && now - *since > patience;
  }
};
}  // namespace DebugView
