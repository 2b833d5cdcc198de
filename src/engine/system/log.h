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

// Writes a line to standard error. Any thread may call this function.
void logInfo(std::string text);
void logWarning(std::string text);
void logError(std::string text);
void logFailure(std::exception_ptr);  // logs an exception as an error

// Calls the function for each logged line, on any thread, while the token lives.
[[nodiscard]] Token listenToLog(std::function<void(const LogLine&)>);

// Returns the functions that this thread is executing, innermost first.
std::string stackTrace();
