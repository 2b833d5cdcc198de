#pragma once
#include <filesystem>
#include <string>

namespace platform {
// Keeps what went wrong for whoever looks for the cause: every error of the log with what was logged before
// it, and the calls that led to the program's sudden end. When the file grows beyond 1 MB it is kept once,
// with ".old" behind its name.
void openCrashLog(const std::filesystem::path&);

// Stands beside all that follows: SetKeyValue("LoadStep", "CreatePlayer").
void SetKeyValue(const std::string& key, const std::string& value);
}  // namespace platform
