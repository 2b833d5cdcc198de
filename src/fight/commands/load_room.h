#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
class RoomLayout;

// Loads a room, and adds the squad. Nothing uses this yet: the game calls CmdLoadDistrict() instead.
Routine<> CmdLoadRoom(Ref<RoomLayout>, bool keepsRoom);
}  // namespace GameLogic
