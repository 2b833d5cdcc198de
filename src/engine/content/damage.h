#pragma once
#include <filesystem>

// Logs the exception of the current `catch`, but only once for each file.
void logCaughtFileError(const std::filesystem::path&);
