#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Back to the city: the game comes up again with the story's profile. Nothing happens outside a hunt, and if
// the server refuses, the hunt goes on.
Routine<bool> CmdLeaveBossHunt();
}  // namespace GameLogic
