#include "logic/time/server_time.h"

#include "logic/binder.h"
#include "online/platform/trivane_manager.h"

namespace GameLogic {
using backend::TimeService;

int64_t serverTime() {
  if (const auto platform = Binder::TrivaneManager) return platform->time.ComputedCurrentServerTimeRaw();
  return static_cast<int64_t>(Binder::CommandProcessor->clock().utc);
}

bool isServerTimeReliable() {
  const auto platform = Binder::TrivaneManager;
  return !platform || platform->time.ServerTimeReliability() == TimeService::Reliability::TimeReliable;
}
}  // namespace GameLogic
