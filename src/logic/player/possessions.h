#pragma once
#include "engine/formats/json.h"

namespace GameLogic {
class Player;

// Returns what has no field in the server's records. Send it with the currencies, or purchases could be free.
Json profileExtrasOf(const Player&);
// Restores what profileExtrasOf() has returned. Logs and skips values that it cannot read.
void restoreProfileExtras(Player&, const Json&);
}  // namespace GameLogic
