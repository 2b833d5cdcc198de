#include "player/time/server_time.h"

#include "online/game/online_service_manager.h"
#include "player/binder.h"

namespace GameLogic {
using online::ServerClock;

int64_t serverTime() {
  if (const auto time = Binder::System<ServerTime>) return time->GameTime();
  if (const auto online = Binder::OnlineServiceManager) return online->time.ComputedCurrentServerTimeRaw();
  return static_cast<int64_t>(Binder::CommandProcessor->clock().utc);
}

bool isServerTimeReliable() {
  const auto online = Binder::OnlineServiceManager;
  return !online || online->time.ServerTimeReliability() == ServerClock::Reliability::TimeReliable;
}

void ServerTime::enabled() {
  if (!Binder::TrivaneManager) return;
  auto& platform = Binder::TrivaneManager->time;
  SyncTime(platform.ComputedCurrentServerTimeRaw());
  m_onSynchronised = platform.Synchronised.connect([this](const auto& told) {
    if (told.success) SyncTime(told.serverTime);
  });
}

int64_t ServerTime::GameTime() {
  const auto online = Binder::OnlineServiceManager;
  if (!online) return ClientTime();
  if (std::exchange(m_framecount, clock().frame) != clock().frame)
    m_serverTimeCached = online->time.ComputedCurrentServerTimeRaw();
  return m_serverTimeCached;
}

int64_t ServerTime::ClientTime() const { return static_cast<int64_t>(clock().utc); }

std::optional<int64_t> ServerTime::ServerTimeNowOrNull() const {
  if (!Binder::TrivaneManager) return {};
  const auto& platform = Binder::TrivaneManager->time;
  if (platform.ServerTimeReliability() == ServerClock::Reliability::TimeReliable)
    return platform.ComputedCurrentServerTimeRaw();
  return serverTimeSync + secondsSinceStartUp() - timeSinceStartUpSync;
}

void ServerTime::SyncTime(int64_t serverTime) {
  serverTimeSync = serverTime;
  timeSinceStartUpSync = secondsSinceStartUp();
}
}  // namespace GameLogic
