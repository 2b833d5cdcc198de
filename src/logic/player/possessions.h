#pragma once
#include "engine/formats/json.h"

namespace GameLogic {
class Player;

// Returns what is saved of the player without a field in the server's records, such as equipment, runestones,
// pets, skins and his name. It is sent as a part of his statistics. So it is saved in the same request as the
// currencies that have paid for it.
Json possessionsOf(const Player&);
// Restores what possessionsOf() has returned. What it cannot read is left out and logged.
void loadPossessions(Player&, const Json&);
}  // namespace GameLogic
