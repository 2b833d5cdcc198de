#pragma once
#include <filesystem>

// Logs the exception that is being handled, but only once for each file. Call it inside `catch`, on any
// thread.
void logCaughtFileError(const std::filesystem::path&);
