#pragma once
#include <string>

#include "engine/scene/routine.h"

namespace GameLogic {
// A boost that stays, for tokens. False if there are too few, or the server refuses: then nothing is paid.
Routine<bool> CmdBuyPrestigeBuff(std::string buffId, int level);
}  // namespace GameLogic
