#pragma once
#include "data/tables/remote_balancing.h"
#include "logic/binder.h"

namespace GameLogic {
// Returns the game's content, including files that the server has replaced.
inline Resources& content() {
  return Binder::RemoteBalancingManager ? Binder::RemoteBalancingManager->activeContent() : resources();
}
}  // namespace GameLogic
