#pragma once
#include "server/game/visit.h"

namespace server {
// Replaces goods and gifts in the shop that the player cannot use any more. Call this when a monster has
// reached its last level or step of evolution.
void replaceUselessGoods(Visit&);
}  // namespace server
