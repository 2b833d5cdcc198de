#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
class RoomLayout;

// Makes a themed room of the run: its layout, dressed as its dungeon is, with everybody of the squad in it
// and the places where others arrive.
Routine<> CmdLoadRoom(Ref<RoomLayout>, bool seamlessTransition);
}  // namespace GameLogic
