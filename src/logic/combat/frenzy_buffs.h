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
// Gives the active monster and its pet these buffs for one more second. `share` is their strength: 1 is full,
// 0 is none.
void startOrProlongBuffs(std::span<const FrenzyBuff>, float share);
void endBuffs(std::span<const FrenzyBuff>);
}  // namespace GameLogic
