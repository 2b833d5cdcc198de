#pragma once
#include <functional>
#include <optional>

namespace DevTools {
// A condition that may be false only for a short time, such as that the fight runs.
struct Expectation {
  const char* what;
  std::function<bool()> isHere;
  double patience;                   // seconds for which isHere() may return false
  std::optional<double> since = {};  // when the expected thing went missing; none: it is not missing

  bool isMissingTooLong(double now) {
    if (isHere())
      since.reset();
    else if (!since)
      since = now;
    return since && now - *since > patience;
  }
};
}  // namespace DevTools
