#pragma once
#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "logic/dungeon/room.h"
#include "logic/gameplay/gameplay_state.h"

namespace GameLogic {
// Changes the phase of the run. While holdFight() prevents a fight, ACTION becomes WAITING.
void CmdChangeGameplayState(GameplayState);
// Changes the phase of the run after `delay` seconds of real time.
Routine<> CmdChangeGameplayState(GameplayState, double delay);
// Interrupts the fight, and prevents a new one, while any such token lives.
Token holdFight();
bool isFightHeld();
void CmdPause();  // for developers: pauses the game, or ends the pause that the last call began

// Whether the player can call the district's boss now.
bool canCallBoss();
Routine<> CmdStartBossFight(BossSummonMethod);
// Whether the player can retreat from the boss now.
bool canForfeitBoss();
// Retreats from the boss, and no longer calls bosses automatically.
void CmdForfeitBoss();
Routine<> CmdCompleteRoom(RoomEndCondition);
}  // namespace GameLogic
