#pragma once
#include "server/game/visit.h"

namespace server {
// Somebody has outgrown what was on offer for him: shelf and videos hold something else from now on.
void changeGoods(Visit&);
}  // namespace server
