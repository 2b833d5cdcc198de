#pragma once
#include "engine/formats/json.h"

namespace GameLogic {
class Player;

// Returns items and other data for which the server's records have no field.
Json profileExtrasOf(const Player&);
// Restores what profileExtrasOf() has returned, and skips damaged values.
void restoreProfileExtras(Player&, const Json&);
}  // namespace GameLogic
