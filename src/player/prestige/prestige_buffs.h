#pragma once
#include <string>

#include "engine/scene/routine.h"

namespace GameLogic {
// Buys this level of a permanent boost, for tokens. Returns false, and takes no tokens, if the purchase
// fails.
Routine<bool> CmdBuyPrestigeBuff(std::string buffId, int level);
}  // namespace GameLogic
