#pragma once
#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "online/async_operation.h"

namespace GameLogic {
// Starts a command (a function Cmd…() that changes the game's state) without waiting for its end. The command
// goes on even if the caller is destroyed.
RoutineHandle execute(RoutineBody command);

// Completes `operation` with the command's value. `failure` must be a token that calls `operation.Fail()`
// when it is released: otherwise, `operation` would never end if the command is stopped or throws an error.
template <class T>
Routine<> runAndComplete(online::AsyncOperation<T> operation, [[maybe_unused]] Token failure,
                         Routine<T> command) {
  operation.Complete(co_await std::move(command));
}
// Runs a command to its end, even if the caller is destroyed. The caller can wait for the command's value:
//   const auto bought = co_await execute(CmdBuyPrestigeBuff(id, level));
//   if (bought.Data()) celebrate();
template <class T>
  requires(!std::is_void_v<T>)
online::AsyncOperation<T> execute(Routine<T> command) {
  const online::AsyncOperation<T> result;
  execute(runAndComplete(result, Token([result] { result.Fail(); }), std::move(command)));
  return result;
}

// Runs the command after a delay. The delay counts each frame as one fixed step, however long the frame
// takes. Only tests use this yet.
Routine<> after(float delaySeconds, Routine<> command);
}  // namespace GameLogic
