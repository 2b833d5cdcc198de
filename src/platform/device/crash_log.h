#pragma once
#include <filesystem>
#include <string>

namespace platform {
// Opens the file that records errors and crashes. When the file is longer than 1 MB, ".old" is added to its
// name and a new file begins.
void startCrashLog(const std::filesystem::path&);

// Sets a value that is written with each later entry of the crash log: SetKeyValue("LoadStep",
// "CreatePlayer").
void SetKeyValue(const std::string& key, const std::string& value);
}  // namespace platform
