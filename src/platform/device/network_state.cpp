#include "platform/device/network_state.h"

#include "engine/loop/script.h"

namespace platform {
namespace {
Routine<> switchNetwork(Ref<Script>, ScriptLine line) {
  const std::string& word = line.word(1, "on or off");
  if (word != "on" && word != "off") throw std::runtime_error("the network is on or off, not " + word);
  networkState().SetNetworkState(word == "on" ? NetworkState::Status::Online : NetworkState::Status::Offline);
  co_return;
}
[[maybe_unused]] const bool registeredAtStart =
    addHarmlessCommands({{"network", "on|off", "whether the phone is connected", switchNetwork}});
}  // namespace

void NetworkState::SetNetworkState(Status state) {
  if (std::exchange(m_currentState, state) != state) NetworkStateChanged(state);
}

NetworkState& networkState() {
  static NetworkState state;
  return state;
}
}  // namespace platform
