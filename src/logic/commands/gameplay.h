#pragma once
#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "logic/dungeon/room.h"
#include "logic/gameplay/gameplay_state.h"

namespace GameLogic {
// Leads the run into its next phase. Without a run nothing happens.
void CmdChangeGameplayState(GameplayState);
Routine<> CmdChangeGameplayState(GameplayState, double delay);  // in so many seconds of real time
// The fight waits until all who hold it have given it back, and then goes on unless the run has come to
// something else. One that has not begun yet, or begins anew meanwhile, waits too.
Token holdFight();
bool isFightHeld();
void CmdPause();  // and once more, to go on

bool canCallBoss();  // his defenders have fallen, and somebody can face him
Routine<> CmdStartBossFight(BossSummonMethod);
bool canForfeitBoss();  // but for the first one: whoever is new finds that way out by a slip
void CmdForfeitBoss();  // the squad retreats, and bosses no longer come by themselves
Routine<> CmdCompleteRoom(RoomEndCondition);
}  // namespace GameLogic
