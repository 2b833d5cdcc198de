#pragma once
#include "server/game/visit.h"

namespace server {
// Replaces goods on the shop's shelf, and gifts for videos, if they have become useless to the player. Call
// this when a monster has reached its last level or step of evolution.
void replaceUselessGoods(Visit&);
}  // namespace server
