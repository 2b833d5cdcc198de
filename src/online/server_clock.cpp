#include "online/server_clock.h"

#include "engine/device/application.h"
#include "platform/device/network_state.h"

namespace online {
using platform::NetworkState;

ServerClock::ServerClock()
    : m_onPause(application().paused.connect([this](bool paused) {
        lowerTo(Reliability::TimeUnreliableLostFocus);
        if (!paused) Synchronise();
      })),
      m_onNetwork(platform::networkState().NetworkStateChanged.connect([this](NetworkState::Status status) {
        if (status == NetworkState::Status::Online)
          Synchronise();
        else
          lowerTo(Reliability::TimeUnreliableDisconnected);
      })) {}

void ServerClock::Synchronise(bool force) {
  if (force || m_reliability != Reliability::TimeReliable) requestServerTime();
}

void ServerClock::applyServerTime(std::optional<int64_t> serverTime) {
  if (!serverTime) return lowerTo(Reliability::TimeUnreliableDisconnected);
  m_lastServerTime = *serverTime;
  m_offset = static_cast<int64_t>(static_cast<double>(*serverTime) - localClock().utc);
  m_reliability = Reliability::TimeReliable;
}

int64_t ServerClock::ComputedCurrentServerTimeRaw() const {
  return static_cast<int64_t>(localClock().utc + static_cast<double>(m_offset));
}
}  // namespace online
