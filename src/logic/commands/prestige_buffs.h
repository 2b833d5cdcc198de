#pragma once
#include <string>

#include "engine/scene/routine.h"

namespace GameLogic {
// Buys one level of a boost that stays for ever, for tokens. Returns false, and takes nothing, if the player
// has this level already, if it does not exist, if he has too few tokens, or if the server refuses.
Routine<bool> CmdBuyPrestigeBuff(std::string buffId, int level);
}  // namespace GameLogic
