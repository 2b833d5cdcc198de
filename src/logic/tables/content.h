#pragma once
#include "data/tables/remote_balancing.h"
#include "logic/binder.h"

namespace GameLogic {
// Returns the content that the running game uses: the files of the program, some replaced by those that the
// server has sent.
inline Resources& content() {
  return Binder::RemoteBalancingManager ? Binder::RemoteBalancingManager->resources() : resources();
}
}  // namespace GameLogic
