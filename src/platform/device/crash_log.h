#pragma once
#include <filesystem>
#include <string>

namespace platform {
// Records errors and crashes in this file. After 1 MB a new file begins, and the last one is kept as ".old".
void startCrashLog(const std::filesystem::path&);

namespace ZQTLogger::CrashReport {
// Sets a value that is written with each later entry of the crash log: SetKeyValue("LoadStep",
// "CreatePlayer").
void SetKeyValue(const std::string& key, const std::string& value);
}  // namespace ZQTLogger::CrashReport
}  // namespace platform
