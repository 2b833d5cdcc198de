#pragma once
#include <string>

#include "engine/fields/fields.h"

// How the fight's screen shows whom it is about.
namespace PlayerView {
Sprite portraitOfBoss(const std::string& bossId);
std::string nameOfBoss(const std::string& bossId);  // in the player's language
}  // namespace PlayerView
