#include "logic/time/server_time.h"

#include "logic/binder.h"
#include "online/game/online_service_manager.h"

namespace GameLogic {
using online::ServerClock;

int64_t serverTime() {
  if (const auto online = Binder::OnlineServiceManager) return online->time.ComputedCurrentServerTimeRaw();
  return static_cast<int64_t>(Binder::CommandProcessor->clock().utc);
}

bool isServerTimeReliable() {
  const auto online = Binder::OnlineServiceManager;
  return !online || online->time.ServerTimeReliability() == ServerClock::Reliability::TimeReliable;
}
}  // namespace GameLogic
