#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Every change of the game's state is a command: a function with Cmd in front of its name. At once it returns
// void or a value; over time it is a routine, and then there are three ways to run it:
//   co_await CmdStartBossFight(method);                  inside a routine, and go on when it is done
//   execute(CmdStartMissionSet());                       here: it outlives the screen that asked
//   body.start(slot, CmdAttackMelee(attacker, target));  ends with the character
RoutineHandle execute(RoutineBody command);

// Lets a command wait before it begins: execute(after(0.5f, CmdStartMissionSet())). The delay is counted in
// fixed steps, one a frame.
Routine<> after(float delaySeconds, Routine<> command);
}  // namespace GameLogic
