#pragma once
#include <exception>
#include <functional>
#include <string>

#include "engine/system/token.h"

enum class Severity { Info, Warning, Error };

struct LogLine {
  Severity severity;
  std::string text;
  std::string stack;  // only for errors: the functions that were being executed, innermost first
};

// Write a line to standard error, and pass it to all listeners. Any thread may call these functions.
void logInfo(std::string text);
void logWarning(std::string text);
void logError(std::string text);
void logFailure(std::exception_ptr);  // logs an exception as an error
// Calls the function, and logs an exception that it throws.
template <class F>
void callAndLogErrors(F function) {
  try {
    function();
  } catch (...) {
    logFailure(std::current_exception());
  }
}

// Calls the function for lines that are logged while the returned token lives, on the thread that logs them.
[[nodiscard]] Token listenToLog(std::function<void(const LogLine&)>);

// Returns the functions that are being executed on this thread, innermost first, one on each line.
std::string stackTrace();
