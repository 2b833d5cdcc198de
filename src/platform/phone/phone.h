#pragma once
#include <filesystem>
#include <string_view>

#include "engine/formats/json.h"

// Interfaces to what a phone offers to a game, such as its shop, and to services of other companies. Each has
// a built-in replacement that simulates the service on this computer, and sends nothing to others.
//
// The replacements write what they receive into files in phoneFolder(), where scripts can read it. This is
// the folder "phone" in the game's home folder. Copy it into another home folder to go on with the same
// simulated phone there.
namespace platform {
std::filesystem::path phoneFolder();

// Adds a line to a file in the phone's folder. This call adds {"score":12} to scores.jsonl:
//   appendPhoneRecord("scores", {{"score", 12}});
void appendPhoneRecord(std::string_view file, Json::Object line);
}  // namespace platform
