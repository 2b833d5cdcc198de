#pragma once
#include "engine/formats/json.h"

namespace GameLogic {
class Player;

// What the player owns though the server's records have no place for it: equipment, runestones, pets, skins,
// energy, his name, what ranks have opened. It travels inside the text of his statistics, so that it is saved
// together with what paid for it.
Json possessionsOf(const Player&);
void loadPossessions(Player&, const Json&);  // what does not fit is left out, and the log says so
}  // namespace GameLogic
