#pragma once
#include <algorithm>

#include "engine/fields/fields.h"
#include "engine/scene/clock.h"
#include "engine/scene/event.h"

namespace online {
// Knows the time of a server, and whether it is reliable.
class ServerClock {
 public:
  ENUM_MEMBER(Reliability, NoTime, TimeUnreliableDisconnected, TimeUnreliableLostFocus, TimeReliable)

  ServerClock();
  virtual ~ServerClock() = default;

  // Requests the server's time if the known one is unreliable, or with `force`.
  void Synchronise(bool force = false);

  Reliability ServerTimeReliability() const { return m_reliability; }
  // Returns the time in the server's last answer. Only tests use it.
  int64_t LastServerTimeRaw() const { return m_lastServerTime; }
  int64_t LocalToServerOffsetRaw() const { return m_offset; }
  int64_t ComputedCurrentServerTimeRaw() const;

 protected:
  // Sets the clock to the server's time; none means that it did not answer.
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
