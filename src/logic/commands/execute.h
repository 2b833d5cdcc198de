#pragma once
#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "online/async_operation.h"

namespace GameLogic {
// Runs a command (a function Cmd…() that changes the state of the game) to its end, even if the caller is
// destroyed. Does not wait for it. Commands that are routines can also be run in two other ways:
//   co_await CmdStartBossFight(method);                  waits until the command is done
//   body.start(slot, CmdAttackMelee(attacker, target));  stops the command when the character is gone
RoutineHandle execute(RoutineBody command);

// Completes `result` with the command's value. If the command ends without a value, the token `failure` is
// released, and `result` fails.
template <class T>
Routine<> complete(online::AsyncOperation<T> result, [[maybe_unused]] Token failure, Routine<T> command) {
  result.Complete(co_await std::move(command));
}
// Runs a command to its end, even if the caller is destroyed. The caller can wait for the command's value:
//   const auto bought = co_await execute(CmdBuyPrestigeBuff(id, level));
//   if (bought.Data()) celebrate();
template <class T>
  requires(!std::is_void_v<T>)
online::AsyncOperation<T> execute(Routine<T> command) {
  const online::AsyncOperation<T> result;
  execute(complete(result, Token([result] { result.Fail(); }), std::move(command)));
  return result;
}

// Runs the command after a delay. Each frame shortens the delay by one fixed step. Only tests use this yet.
Routine<> after(float delaySeconds, Routine<> command);
}  // namespace GameLogic
