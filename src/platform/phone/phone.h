#pragma once
#include <filesystem>
#include <string_view>

#include "engine/formats/json.h"

// Interfaces to what a phone offers to a game, such as its shop, and to services of other companies. Each has
// a built-in replacement, which writes what it receives into the folder "phone": nothing leaves this machine,
// and scripts can read it. To keep the same phone with another home folder, copy the folder "phone" there.
namespace platform {
std::filesystem::path phoneFolder();

// Adds a line to a file in the phone's folder, with the current time: appendPhoneRecord("scores", {{"score",
// 12}}).
void appendPhoneRecord(std::string_view file, Json::Object line);
}  // namespace platform
