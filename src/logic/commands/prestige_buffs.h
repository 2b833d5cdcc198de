#pragma once
#include <string>

#include "engine/scene/routine.h"

namespace GameLogic {
// Buys a boost that stays for ever, for tokens. Returns false, and takes nothing, if the boost is not for
// sale, the player has too few tokens or the server refuses.
Routine<bool> CmdBuyPrestigeBuff(std::string buffId, int level);
}  // namespace GameLogic
