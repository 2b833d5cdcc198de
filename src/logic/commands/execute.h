#pragma once
#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "online/async_operation.h"

namespace GameLogic {
// Runs a command to its end, even if the caller is destroyed. A command is a function that changes the state
// of the game; its name begins with Cmd. A command that is a routine can be run in three ways:
//   co_await CmdStartBossFight(method);                  in a routine: goes on when the command is done
//   execute(CmdStartMissionSet());                       anywhere: does not wait for the command
//   body.start(slot, CmdAttackMelee(attacker, target));  stops the command when the character is gone
RoutineHandle execute(RoutineBody command);

// Runs the command, and completes `result` with the value that the command returns. The token `failure` is
// destroyed together with this routine, and then calls `result.Fail()`. That has an effect only if there is
// no value, because the command has thrown, was stopped or could not start.
template <class T>
Routine<> complete(online::AsyncOperation<T> result, [[maybe_unused]] Token failure, Routine<T> command) {
  result.Complete(co_await std::move(command));
}
// Runs a command that returns a value. The command runs to its end even if nobody waits for the value:
//   const auto bought = co_await execute(CmdBuyPrestigeBuff(id, level));
//   if (bought.Data()) celebrate();
template <class T>
  requires(!std::is_void_v<T>)
online::AsyncOperation<T> execute(Routine<T> command) {
  const online::AsyncOperation<T> result;
  execute(complete(result, Token([result] { result.Fail(); }), std::move(command)));
  return result;
}

// Runs a command after a delay:
//   execute(after(0.5f, CmdStartMissionSet()));
// The delay is counted in frames. Each frame counts as one fixed step, however long it takes. Only tests
// use this function yet.
Routine<> after(float delaySeconds, Routine<> command);
}  // namespace GameLogic
