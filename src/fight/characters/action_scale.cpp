#include "fight/characters/action_scale.h"

#include "fight/characters/character_instance.h"
#include "player/game_state.h"

namespace GameLogic {
float actionSizeFactorOf(Fighter one) {
  if (one && one->IsPet) one = activeMonster();  // a pet's skills have the scale of the active monster
  return one ? one->EvoScale() + 0.5f : 1;
}
}  // namespace GameLogic
