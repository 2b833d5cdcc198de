#include "online/platform/time_service.h"

#include "engine/device/application.h"
#include "online/platform/trivane_manager.h"
#include "platform/device/network_state.h"

namespace backend {
using platform::NetworkState;
using platform::networkState;

TimeService::TimeService(TrivaneManager& manager)
    : m_manager(manager),
      m_onPause(application().paused.connect([this](bool paused) {
        lowerTo(Reliability::TimeUnreliableLostFocus);
        if (!paused) Synchronise();
      })),
      m_onNetwork(networkState().NetworkStateChanged.connect([this](NetworkState::Status status) {
        if (status == NetworkState::Status::Online)
          Synchronise();
        else
          lowerTo(Reliability::TimeUnreliableDisconnected);
      })) {}

void TimeService::lowerTo(Reliability reliability) { m_reliability = std::min(m_reliability, reliability); }

void TimeService::Synchronise(bool force) {
  if (!force && m_reliability == Reliability::TimeReliable) return;
  m_manager.SendRequest({.URL = "/time"}, [this](const Answer& answer) { take(answer); });
}

void TimeService::take(const Answer& answer) {
  const auto time = read<int64_t>(answer.Data, "utc");
  if (!answer.IsSuccessful() || !time) {
    lowerTo(Reliability::TimeUnreliableDisconnected);
    return Synchronised({false, 0});
  }
  m_lastServerTime = *time;
  m_offset = static_cast<int64_t>(static_cast<double>(*time) - m_manager.clock().utc);
  m_reliability = Reliability::TimeReliable;
  Synchronised({true, *time});
}

int64_t TimeService::ComputedCurrentServerTimeRaw() const {
  return static_cast<int64_t>(m_manager.clock().utc + static_cast<double>(m_offset));
}
}  // namespace backend
