#pragma once
#include "engine/formats/json.h"

namespace GameLogic {
class Player;

// Returns what the server's records have no fields for, such as pets and skins. Send it together with the
// currencies, so that no purchase is saved without its price.
Json profileExtrasOf(const Player&);
// Restores what profileExtrasOf() has returned. Logs and skips values that it cannot read.
void restoreProfileExtras(Player&, const Json&);
}  // namespace GameLogic
