#pragma once
#include <cstdint>
#include <optional>

#include "engine/scene/component.h"

namespace backend {
class TimeService;
}

namespace GameLogic {
// Returns the time of the game server in whole seconds since 1970. Use it for all that ends or regenerates:
// the player cannot change it with the clock of his device. Without a server, returns the device's time.
int64_t serverTime();
bool isServerTimeReliable();  // while it is false, the game gives nothing for free

// Keeps the game server's time for each frame, so that all code gets the same time even if the clock is
// corrected meanwhile. Also knows the time of the backend platform, which goes on while the platform does not
// answer.
class ServerTime : public Component {
 public:
  int64_t GameTime();                           // the time of the game server
  void ClearTimeCache() { m_framecount = -1; }  // call it when the app was in the background
  int64_t ClientTime() const;                   // the time of the device

  // Returns the backend platform's time; none without a platform.
  std::optional<int64_t> ServerTimeNowOrNull() const;
  int64_t GetBestTimeAvailable() const { return ServerTimeNowOrNull().value_or(ClientTime()); }
  void SyncTime(int64_t serverTime);

 private:
  void enabled() override;
  int64_t sinceStartUp() const { return static_cast<int64_t>(clock().unscaledTime); }

  int64_t m_framecount = -1, m_serverTimeCached = 0;
  int64_t serverTimeSync = 0, timeSinceStartUpSync = 0;  // the platform's time, and when it was received
  Subscription m_onSynchronised;
};
}  // namespace GameLogic
