#pragma once
#include <string>

#include "engine/fields/fields.h"

// Portraits and names of bosses.
namespace PlayerView {
Sprite portraitOfBoss(const std::string& bossId);
std::string nameOfBoss(const std::string& bossId);  // in the player's language
}  // namespace PlayerView
