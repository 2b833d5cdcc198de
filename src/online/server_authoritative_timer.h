#pragma once
#include "online/server_clock.h"

namespace online {
// Counts down to a time that the server has named, by the server's clock. Timers are compared by their end.
class ServerAuthoritativeTimer {
 public:
  ServerAuthoritativeTimer(const ServerClock& clock, int64_t end) : m_clock(&clock), m_end(end) {}
  // Returns a timer until this end. Returns none if it is 0, which means that there is no end.
  static std::optional<ServerAuthoritativeTimer> CreateOrUpdate(const ServerClock& clock, int64_t endOrZero) {
    return endOrZero > 0 ? std::optional(ServerAuthoritativeTimer(clock, endOrZero)) : std::nullopt;
  }

  int64_t EndTimestamp() const { return m_end; }
  int64_t SecondsRemaining() const {
    return std::max<int64_t>(0, m_end - m_clock->ComputedCurrentServerTimeRaw());
  }
  bool IsExpired() const { return SecondsRemaining() == 0; }
  auto operator<=>(const ServerAuthoritativeTimer& other) const { return m_end <=> other.m_end; }
  bool operator==(const ServerAuthoritativeTimer& other) const { return m_end == other.m_end; }

 private:
  const ServerClock* m_clock;
  int64_t m_end;
};
}  // namespace online
