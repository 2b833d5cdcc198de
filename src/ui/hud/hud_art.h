#pragma once
#include <string>

#include "engine/fields/fields.h"

namespace PlayerView {
// Returns the portrait of this boss; an empty Sprite if there is none.
Sprite portraitOfBoss(const std::string& bossId);
std::string nameOfBoss(const std::string& bossId);  // in the player's language
}  // namespace PlayerView
