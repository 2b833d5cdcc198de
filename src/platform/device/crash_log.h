#pragma once
#include <filesystem>
#include <string>

namespace platform {
// Writes errors and crashes into this file from now on.
void startCrashLog(const std::filesystem::path&);

// Adds a value to all later entries of the crash log.
void SetKeyValue(const std::string& key, const std::string& value);
}  // namespace platform
