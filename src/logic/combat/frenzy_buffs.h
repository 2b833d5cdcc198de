#pragma once
#include <span>

#include "data/enums/characters.h"

namespace GameLogic {
// A stat that a frenzy raises, for the active monster and, with `forPet`, for its pet.
struct FrenzyBuff {
  data::BaseStatProperty stat;
  float modifier;
  bool forPet;
};
// Gives the active monster and its pet these buffs for one more second. `strength` is a factor for each
// `modifier`.
void startOrProlongBuffs(std::span<const FrenzyBuff>, float strength);
void endBuffs(std::span<const FrenzyBuff>);
}  // namespace GameLogic
