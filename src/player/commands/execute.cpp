#include "player/commands/execute.h"

#include "core/timing/manual_timer.h"
#include "player/binder.h"

namespace GameLogic {
RoutineHandle execute(RoutineBody command) { return Binder::CommandProcessor->start(std::move(command)); }

Routine<> after(float delaySeconds, Routine<> command) {
  co_await secondsInFixedFrames(delaySeconds, Binder::CommandProcessor->clock());
  co_await std::move(command);
}
}  // namespace GameLogic
