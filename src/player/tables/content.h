#pragma once
#include "data/tables/remote_balancing.h"
#include "player/binder.h"

namespace GameLogic {
// Returns the game's content: the files of the program, with any changes that the server has sent.
inline Resources& content() {
  return Binder::RemoteBalancingManager ? Binder::RemoteBalancingManager->activeContent() : resources();
}
}  // namespace GameLogic
