#pragma once
#include "engine/formats/json.h"

namespace GameLogic {
class Player;

// Returns everything of the player for which the server's records have no field: equipment, runestones, pets,
// skins, his name and more. It is saved as a part of his statistics, so in the same request as what has paid
// for it.
Json possessionsOf(const Player&);
void loadPossessions(Player&, const Json&);  // leaves out what it cannot read, and logs it
}  // namespace GameLogic
