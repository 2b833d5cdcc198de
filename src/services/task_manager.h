#pragma once
#include <functional>

#include "engine/scene/component.h"

namespace Service {
// Runs routines that outlive the screen or command that starts them.
class TaskManager : public Component {
 public:
  // Called if a task throws; returns whether the error still has to be logged.
  using ExceptionActionDelegate = std::function<bool(std::exception_ptr)>;

  RoutineHandle StartTask(Routine<> task, ExceptionActionDelegate onException = {}) {
    return start(ExecStacked(std::move(task), std::move(onException)));
  }
  // Runs the task, and handles or logs what it throws.
  static Routine<> ExecStacked(Routine<> task, ExceptionActionDelegate onException = {});
};
}  // namespace Service
