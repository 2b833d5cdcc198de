#include "services/task_manager.h"

#include "engine/system/log.h"

namespace Service {
Routine<> TaskManager::ExecStacked(Routine<> task, ExceptionActionDelegate onException) {
  try {
    co_await std::move(task);
  } catch (...) {
    const auto failure = std::current_exception();
    if (!onException || onException(failure)) logFailure(failure);
  }
}
}  // namespace Service
