#pragma once
#include <cstdint>
#include <optional>

#include "engine/scene/component.h"

namespace backend {
class TimeService;
}

namespace GameLogic {
// The time by which offers end and energy grows, in whole seconds since 1970. Changing the device's clock
// does not change it. Where the game is played without a server it is the device's.
int64_t serverTime();
bool isServerTimeReliable();  // nothing is free while it is not

// Whoever reads the time of the game server twice in a frame reads the same, even if the server has just set
// it right. The backend platform has a clock too, which goes on by itself while the platform is silent.
class ServerTime : public Component {
 public:
  int64_t GameTime();                           // the game server's
  void ClearTimeCache() { m_framecount = -1; }  // after an absence
  int64_t ClientTime() const;                   // the device's

  std::optional<int64_t> ServerTimeNowOrNull() const;  // the platform's; none where there is no platform
  int64_t GetBestTimeAvailable() const { return ServerTimeNowOrNull().value_or(ClientTime()); }
  void SyncTime(int64_t serverTime);

 private:
  void enabled() override;
  int64_t sinceStartUp() const { return static_cast<int64_t>(clock().unscaledTime); }

  int64_t m_framecount = -1, m_serverTimeCached = 0;
  int64_t serverTimeSync = 0, timeSinceStartUpSync = 0;  // the platform's time, and when it was told
  Subscription m_onSynchronised;
};
}  // namespace GameLogic
