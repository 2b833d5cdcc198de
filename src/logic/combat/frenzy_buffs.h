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
// Gives these buffs to the active monster, and those with `forPet` also to the active pet. Each buff ends one
// second after the last call. Its modifier is multiplied by `share`, from 0 to 1.
void startOrProlongBuffs(std::span<const FrenzyBuff>, float share);
void endBuffs(std::span<const FrenzyBuff>);
}  // namespace GameLogic
