#pragma once
#include <exception>
#include <functional>
#include <string>

#include "engine/system/token.h"

enum class Severity { Info, Warning, Error };

struct LogLine {
  Severity severity;
  std::string text;
  std::string stack;  // with errors: who called, innermost first
};

// Lines go to standard error and to everybody who listens. Any thread may log.
void logInfo(std::string text);
void logWarning(std::string text);
void logError(std::string text);
void logFailure(std::exception_ptr);  // what a callback or routine ended with

// Hears every line until the token goes, on the thread that logs it.
[[nodiscard]] Token listenToLog(std::function<void(const LogLine&)>);

// The calls that led here, a line each.
std::string stackTrace();
