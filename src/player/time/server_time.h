#pragma once
#include <cstdint>
#include <optional>

#include "engine/scene/component.h"

namespace backend {
class TimeService;
}

namespace GameLogic {
// Returns the server's time in seconds since 1970. Use it for deadlines: a device's clock can be changed.
int64_t serverTime();
// Whether the server's time is known for sure. Check it before you give free things.
bool isServerTimeReliable();

// Provides the game server's time, which stays the same during a frame, and the backend platform's time.
class ServerTime : public Component {
 public:
  int64_t GameTime();  // the game server's time, in seconds since 1970
  // Makes GameTime() read the clock again. Call it when the app enters or leaves the background.
  void ClearTimeCache() { m_framecount = -1; }
  int64_t ClientTime() const;  // the device's time, in seconds since 1970

  // Returns the backend platform's time; none without a platform. So far, only tests need this function.
  std::optional<int64_t> ServerTimeNowOrNull() const;
  int64_t GetBestTimeAvailable() const { return ServerTimeNowOrNull().value_or(ClientTime()); }
  void SyncTime(int64_t serverTime);

 private:
  void enabled() override;
  int64_t secondsSinceStartUp() const { return static_cast<int64_t>(clock().unscaledTime); }

  int64_t m_framecount = -1, m_serverTimeCached = 0;
  int64_t serverTimeSync = 0;        // the backend platform's time at the last SyncTime()
  int64_t timeSinceStartUpSync = 0;  // seconds from the start of the program to the last SyncTime()
  Subscription m_onSynchronised;
};
}  // namespace GameLogic
