#pragma once
#include <functional>

#include "engine/scene/component.h"

namespace Service {
// Runs what must outlive the screen or command that asked for it: StartTask(grantCoins()), or start() for
// whoever keeps the handle in a slot. A hard reset ends all of it.
class TaskManager : public Component {
 public:
  // Hears what a task fails with. Who answers false has dealt with it; otherwise it is logged.
  using ExceptionActionDelegate = std::function<bool(std::exception_ptr)>;

  RoutineHandle StartTask(Routine<> task, ExceptionActionDelegate onException = {}) {
    return start(ExecStacked(std::move(task), std::move(onException)));
  }
  // The same inside another routine, which goes on whatever becomes of the task.
  static Routine<> ExecStacked(Routine<> task, ExceptionActionDelegate onException = {});
};
}  // namespace Service
