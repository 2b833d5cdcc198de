#pragma once
#include <algorithm>

#include "engine/fields/fields.h"
#include "engine/scene/clock.h"
#include "engine/scene/event.h"

namespace online {
// Knows a server's time, and how reliable it is. Requests the time again when the app or the network is back.
class ServerClock {
 public:
  ENUM_MEMBER(Reliability, NoTime, TimeUnreliableDisconnected, TimeUnreliableLostFocus, TimeReliable)

  ServerClock();
  virtual ~ServerClock() = default;

  // Requests the time from the server. Without `force`, does so only if the known time is unreliable.
  void Synchronise(bool force = false);

  Reliability ServerTimeReliability() const { return m_reliability; }
  // The time in the server's last answer, in seconds since 1970; 0: none. Only tests use this.
  int64_t LastServerTimeRaw() const { return m_lastServerTime; }
  int64_t LocalToServerOffsetRaw() const { return m_offset; }
  int64_t ComputedCurrentServerTimeRaw() const;

 protected:
  // Sets the clock to the server's time, in seconds since 1970. None: the server has not answered.
  void applyServerTime(std::optional<int64_t> serverTime);

 private:
  virtual void requestServerTime() = 0;
  virtual const Clock& localClock() const = 0;
  void lowerTo(Reliability reliability) { m_reliability = std::min(m_reliability, reliability); }

  Reliability m_reliability = Reliability::NoTime;
  int64_t m_lastServerTime = 0, m_offset = 0;
  Subscription m_onPause, m_onNetwork;
};
}  // namespace online
