#pragma once
#include "data/tables/remote_balancing.h"
#include "logic/binder.h"

namespace GameLogic {
// What the running game goes by: what its server has sent stands in it, in place of what is built in.
inline Resources& content() {
  return Binder::RemoteBalancingManager ? Binder::RemoteBalancingManager->resources() : resources();
}
}  // namespace GameLogic
