#pragma once
#include "engine/system/log.h"

// Checks of what must always hold, also in released versions. If a check fails, the program goes on.
namespace Assert {
// Logs an error with the call stack if `condition` is false.
inline void IsTrue_Release(bool condition, const std::string& errorMessage = {}) {
  if (!condition) logError("Assertion failed: " + errorMessage + " | " + stackTrace());
}
}  // namespace Assert
