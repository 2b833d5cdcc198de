#pragma once
#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "online/async_operation.h"

namespace GameLogic {
// Every change of the game's state is a command: a function with Cmd in front of its name. At once it returns
// void or a value; over time it is a routine, and then there are three ways to run it:
//   co_await CmdStartBossFight(method);                  inside a routine, and go on when it is done
//   execute(CmdStartMissionSet());                       here: it outlives the screen that asked
//   body.start(slot, CmdAttackMelee(attacker, target));  ends with the character
RoutineHandle execute(RoutineBody command);

// It has failed unless it ends well: also if it cannot even begin, since the game is just torn down.
template <class T>
Routine<> complete(online::AsyncOperation<T> result, [[maybe_unused]] Token failure, Routine<T> command) {
  result.Complete(co_await std::move(command));
}
// For what a command gives back. It runs to its end also when nobody is left who waits for that:
//   const auto bought = co_await execute(CmdBuyPrestigeBuff(id, level));
//   if (bought.Data()) celebrate();
template <class T>
  requires(!std::is_void_v<T>)
online::AsyncOperation<T> execute(Routine<T> command) {
  const online::AsyncOperation<T> result;
  execute(complete(result, Token([result] { result.Fail(); }), std::move(command)));
  return result;
}

// Lets a command wait before it begins: execute(after(0.5f, CmdStartMissionSet())). The delay is counted in
// fixed steps, one a frame.
Routine<> after(float delaySeconds, Routine<> command);
}  // namespace GameLogic
