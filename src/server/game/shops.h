#pragma once
#include "server/game/visit.h"

namespace server {
// Replaces goods on the shop's shelf and gifts for videos that are of no use any more. Call this when a
// monster has reached its last level or step of evolution.
void replaceUselessGoods(Visit&);
}  // namespace server
