#pragma once
#include <filesystem>
#include <string_view>

#include "engine/formats/json.h"

// Interfaces to what a phone offers to a game, such as its shop, and to services of other companies. Each has
// a built-in replacement, so that nothing leaves this machine. What the replacements receive is written into
// the folder "phone", where scripts can read it. To keep the same phone with another home folder, copy the
// folder "phone" there.
namespace platform {
std::filesystem::path phoneFolder();

// Adds a line to a file in the phone's folder. This call adds {"score":12} to scores.jsonl:
//   appendPhoneRecord("scores", {{"score", 12}});
void appendPhoneRecord(std::string_view file, Json::Object line);
}  // namespace platform
