#include "logic/commands/execute.h"

#include "logic/binder.h"

namespace GameLogic {
RoutineHandle execute(RoutineBody command) { return Binder::CommandProcessor->start(std::move(command)); }
}  // namespace GameLogic
