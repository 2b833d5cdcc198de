#pragma once
#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "fight/dungeon/room.h"
#include "player/events/gameplay_state.h"

namespace GameLogic {
// Changes the phase of the run, if there is one. While holdFight() prevents a fight, the new phase is WAITING
// instead of ACTION.
void CmdChangeGameplayState(GameplayState);
// Changes the phase of the run after `delay` seconds of real time.
Routine<> CmdChangeGameplayState(GameplayState, double delay);
// Interrupts the fight, and prevents a new one, while any such token lives.
Token holdFight();
bool isFightHeld();
void CmdPause();  // for developers: turns a pause of the game on or off

// Whether the player can call the district's boss now. Enough defenders must have died first.
bool canCallBoss();
Routine<> CmdStartBossFight(BossSummonMethod);
// Whether the player can retreat from the boss now.
bool canForfeitBoss();
// Retreats from the boss. Also turns off AutoSummonBosses: the next boss waits until the player calls it.
void CmdForfeitBoss();
Routine<> CmdCompleteRoom(RoomEndCondition);
}  // namespace GameLogic
