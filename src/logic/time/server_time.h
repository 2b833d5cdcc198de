#pragma once
#include <cstdint>
#include <optional>

#include "engine/scene/component.h"

namespace backend {
class TimeService;
}

namespace GameLogic {
// Returns the game server's time, in seconds since 1970. Use it for everything that ends or grows back: the
// player can change his device's clock.
int64_t serverTime();
// Whether the server's time is known; also true without a server. While it returns false, the game gives the
// player nothing for free.
bool isServerTimeReliable();

// Provides the game server's time, which stays the same during a frame, and the backend platform's time.
class ServerTime : public Component {
 public:
  int64_t GameTime();  // the game server's time, in seconds since 1970
  // Makes GameTime() read the clock again in this frame. Call it when the app goes into the
  // background or returns from there.
  void ClearTimeCache() { m_framecount = -1; }
  int64_t ClientTime() const;  // the device's time, in seconds since 1970

  // Returns the backend platform's time; none without a platform. Only tests use this function and
  // GetBestTimeAvailable() yet.
  std::optional<int64_t> ServerTimeNowOrNull() const;
  int64_t GetBestTimeAvailable() const { return ServerTimeNowOrNull().value_or(ClientTime()); }
  void SyncTime(int64_t serverTime);

 private:
  void enabled() override;
  int64_t secondsSinceStartUp() const { return static_cast<int64_t>(clock().unscaledTime); }

  int64_t m_framecount = -1, m_serverTimeCached = 0;
  // `serverTimeSync`: the backend platform's time when it was last received. `timeSinceStartUpSync`: the
  // seconds from the start of the program to that moment.
  int64_t serverTimeSync = 0, timeSinceStartUpSync = 0;
  Subscription m_onSynchronised;
};
}  // namespace GameLogic
