#pragma once
#include "engine/scene/ref.h"

namespace GameLogic {
// Whoever fights: the player's monsters, their helpers, the city's defenders and bosses.
class CharacterInstance : public Referable {
 public:
  bool IsDead = false;
  bool IsBoss = false;
};
}  // namespace GameLogic
