#pragma once
#include "engine/formats/json.h"

namespace GameLogic {
class Player;

// Returns values that the server's records lack, such as items. Save them with the currencies: a purchase
// changes both.
Json profileExtrasOf(const Player&);
// Restores what profileExtrasOf() has returned. Logs and skips values that it cannot read.
void restoreProfileExtras(Player&, const Json&);
}  // namespace GameLogic
