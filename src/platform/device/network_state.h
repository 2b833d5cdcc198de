#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/event.h"

namespace platform {
// Whether the device counts as connected. The command "network off" changes this; losing the real network
// does not.
struct NetworkState {
  ENUM_MEMBER(Status, Offline, Online)

  Event<Status> NetworkStateChanged;  // raised only when the state changes
  Status CurrentState() const { return m_currentState; }
  void SetNetworkState(Status);

 private:
  Status m_currentState = Status::Online;
};

NetworkState& networkState();
inline bool isOnline() { return networkState().CurrentState() == NetworkState::Status::Online; }
}  // namespace platform
