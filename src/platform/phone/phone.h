#pragma once
#include <filesystem>
#include <string_view>

#include "engine/formats/json.h"

// The simulated phone: a folder with files that the built-in phone services read and write.
namespace platform {
// Returns the folder "phone" in the game's home folder, with all files of the simulated phone.
std::filesystem::path simulatedPhoneFolder();

// Adds a line to a file in simulatedPhoneFolder(). `file` is the name without the ending .jsonl.
void appendPhoneRecord(std::string_view file, Json::Object line);
}  // namespace platform
