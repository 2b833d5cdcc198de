#pragma once
#include <filesystem>
#include <string_view>

#include "engine/formats/json.h"

// What a phone has beside the game, and services of other companies. Each has a small interface and a
// built-in replacement, which writes what it receives into a folder: nothing leaves this machine, and scripts
// can read it. To keep the same phone with another home folder, copy this folder there.
namespace platform {
std::filesystem::path phoneFolder();

// Adds a line to a file in the phone's folder, with the current time: appendPhoneRecord("scores", {{"score",
// 12}}).
void appendPhoneRecord(std::string_view file, Json::Object line);
}  // namespace platform
