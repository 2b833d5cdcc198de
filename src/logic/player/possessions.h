#pragma once
#include "engine/formats/json.h"

namespace GameLogic {
class Player;

// Returns the values for which the server's records have no field, such as items. Save them together with the
// currencies: a purchase changes both.
Json profileExtrasOf(const Player&);
// Restores what profileExtrasOf() has returned. Logs and skips values that it cannot read.
void restoreProfileExtras(Player&, const Json&);
}  // namespace GameLogic
