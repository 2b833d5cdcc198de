#pragma once
#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "online/async_operation.h"

namespace GameLogic {
// Runs a command to its end, even if the caller is destroyed.
RoutineHandle execute(RoutineBody command);

// Passes the command's value to `result`. If there is none, the destructor of `failure` reports that.
template <class T>
Routine<> complete(online::AsyncOperation<T> result, [[maybe_unused]] Token failure, Routine<T> command) {
  result.Complete(co_await std::move(command));
}
// Runs a command to its end. The caller can wait for the command's value.
template <class T>
  requires(!std::is_void_v<T>)
online::AsyncOperation<T> execute(Routine<T> command) {
  const online::AsyncOperation<T> result;
  execute(complete(result, Token([result] { result.Fail(); }), std::move(command)));
  return result;
}

// Runs the command after this delay. Only tests use this yet.
Routine<> after(float delaySeconds, Routine<> command);
}  // namespace GameLogic
