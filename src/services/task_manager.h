#pragma once
#include <functional>

#include "engine/scene/component.h"

namespace Service {
// Runs routines that must outlive the screen or command that starts them. A restart of the game stops them.
class TaskManager : public Component {
 public:
  // Called if a task throws. Returns false if it has handled the error; otherwise the error is logged.
  using ExceptionActionDelegate = std::function<bool(std::exception_ptr)>;

  RoutineHandle StartTask(Routine<> task, ExceptionActionDelegate onException = {}) {
    return start(ExecStacked(std::move(task), std::move(onException)));
  }
  // Runs the task, and catches what it throws. The error is logged unless `onException` has handled it.
  static Routine<> ExecStacked(Routine<> task, ExceptionActionDelegate onException = {});
};
}  // namespace Service
