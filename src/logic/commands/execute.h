#pragma once
#include "engine/scene/routine.h"

namespace GameLogic {
// Every change of the game's state is a command: a function with Cmd in front of its name. At once it returns
// void or a value; over time it is a routine, and then there are four ways to run it:
//   co_await CmdStartGameplay({.floor = 4});            inside a routine, and go on when it is done
//   execute(CmdBuyMonsterLevel(monster));               here: it outlives the screen that asked
//   body.start(slot, CmdAttackMelee(attacker, target))  ends with the character
//   start(CmdShakeShip())                               ends with the component that starts it
RoutineHandle execute(RoutineBody command);

// Lets a command wait before it begins: execute(after(0.5f, CmdShakeShip())). The delay is counted in fixed
// steps, one a frame.
Routine<> after(float delaySeconds, Routine<> command);
}  // namespace GameLogic
