#pragma once
#include "data/tables/remote_balancing.h"
#include "logic/binder.h"

namespace GameLogic {
// Returns the content of the running game: what the server has sent replaces what is built in.
inline Resources& content() {
  return Binder::RemoteBalancingManager ? Binder::RemoteBalancingManager->resources() : resources();
}
}  // namespace GameLogic
