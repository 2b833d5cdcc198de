#pragma once
#include <filesystem>
#include <string_view>

#include "engine/formats/json.h"

// Services of the phone, such as its shop, with a built-in simulation of each.
namespace platform {
// Returns the folder with the files of the simulated phone.
std::filesystem::path simulatedPhoneFolder();

// Adds a line to the file FILE.jsonl in simulatedPhoneFolder().
void appendPhoneRecord(std::string_view file, Json::Object line);
}  // namespace platform
