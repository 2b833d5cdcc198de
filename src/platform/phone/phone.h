#pragma once
#include <filesystem>
#include <string_view>

#include "engine/formats/json.h"

// Interfaces to what a phone offers to a game, such as its shop, and to services of other companies.
//
// Each has a built-in replacement, which simulates the service and writes what it receives into files in
// simulatedPhoneFolder().
namespace platform {
// Returns the folder "phone" in the game's home folder, with all files of the simulated phone.
std::filesystem::path simulatedPhoneFolder();

// Adds a line to a file in simulatedPhoneFolder(). `file` is the name without the ending .jsonl.
void appendPhoneRecord(std::string_view file, Json::Object line);
}  // namespace platform
