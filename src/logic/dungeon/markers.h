#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// A place in a street where groups arrive, where a boss can come, or where the player's monster begins.
class MarkerSpawnPoint : public Component {
 public:
  bool IsBoss = false, IsPlayer = false;
  FIELDS(IsBoss, IsPlayer)
  COMPONENT(MarkerSpawnPoint)
};
}  // namespace GameLogic
