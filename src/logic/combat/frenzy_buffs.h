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
// Starts these buffs on the active monster, or prolongs them: they end one second from now. The active pet
// gets those with `forPet`, too. The modifiers are multiplied by `share`.
void startOrProlongBuffs(std::span<const FrenzyBuff>, float share);
void endBuffs(std::span<const FrenzyBuff>);
}  // namespace GameLogic
