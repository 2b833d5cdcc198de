#pragma once
#include "engine/formats/json.h"

namespace GameLogic {
class Player;

// Returns what the server's records have no fields for, such as the player's equipment, runestones, pets,
// skins and name. It is sent in the same request as his currencies, so that a purchase and its price are
// always saved together.
Json profileExtrasOf(const Player&);
// Restores what profileExtrasOf() has returned. Logs and skips values that it cannot read.
void restoreProfileExtras(Player&, const Json&);
}  // namespace GameLogic
