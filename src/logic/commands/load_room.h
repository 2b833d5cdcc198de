#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
class RoomLayout;

// Loads a room for the run, and adds the squad. Nothing uses this yet: runs take place in the city, see
// CmdLoadDistrict().
Routine<> CmdLoadRoom(Ref<RoomLayout>, bool seamlessTransition);
}  // namespace GameLogic
