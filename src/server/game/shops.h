#pragma once
#include "server/game/visit.h"

namespace server {
// Replaces what is of no use any more on the shelf and among the gifts for videos. Call this when a monster
// cannot evolve or gain levels any more.
void replaceUselessGoods(Visit&);
}  // namespace server
