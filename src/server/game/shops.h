#pragma once
#include "server/game/visit.h"

namespace server {
// Replaces goods and gifts that have become useless. Call this when a monster reaches its last level or
// evolution, and when the player gets a pet.
void replaceUselessGoods(Visit&);
// Adds the goods of the shop and the gifts for watching videos to the answer.
void sendGoods(Visit&);
}  // namespace server
