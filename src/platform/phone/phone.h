#pragma once
#include <filesystem>
#include <string_view>

#include "engine/formats/json.h"

// What a phone has beside the game, and what companies outside would do for it. Each such service has a small
// interface, and a stand-in that keeps what it is told in a folder: nothing leaves the machine, and scripts
// can read it. Who carries the folder over into another home takes his phone along.
namespace platform {
std::filesystem::path phoneFolder();

// Adds a line to a file of the phone's, with the time at its beginning: appendPhoneRecord("scores",
// {{"score", 12}})
void appendPhoneRecord(std::string_view file, Json::Object line);
}  // namespace platform
