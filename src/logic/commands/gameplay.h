#pragma once
#include "engine/scene/routine.h"
#include "logic/dungeon/room.h"
#include "logic/gameplay/gameplay_state.h"

namespace GameLogic {
// Leads the run into its next phase. Without a run nothing happens.
void CmdChangeGameplayState(GameplayState);
Routine<> CmdChangeGameplayState(GameplayState, double delay);  // in so many seconds of real time

Routine<> CmdStartBossFight(BossSummonMethod);
Routine<> CmdCompleteRoom(RoomEndCondition);
}  // namespace GameLogic
