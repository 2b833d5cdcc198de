#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
class RoomLayout;

// Loads a room of the run in the theme of the run's dungeon, adds the squad, and reads the spawn points.
// Outside the tutorial, the room always has the default layout. Nothing uses this function yet: runs take
// place in districts of the city, see CmdLoadDistrict().
Routine<> CmdLoadRoom(Ref<RoomLayout>, bool seamlessTransition);
}  // namespace GameLogic
