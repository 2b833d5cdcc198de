#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
class RoomLayout;

// Not in use yet: the game calls CmdLoadDistrict() instead.
Routine<> CmdLoadRoom(Ref<RoomLayout>, bool seamlessTransition);
}  // namespace GameLogic
