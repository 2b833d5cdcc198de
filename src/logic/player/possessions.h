#pragma once
#include "engine/formats/json.h"

namespace GameLogic {
class Player;

// Returns the parts of the player for which the server's records have no fields, such as equipment,
// runestones, pets, skins and his name. They are sent with his statistics, and so in the same request as the
// currencies that have paid for them.
Json profileExtrasOf(const Player&);
// Restores what profileExtrasOf() has returned. Logs and skips values that it cannot read.
void restoreProfileExtras(Player&, const Json&);
}  // namespace GameLogic
