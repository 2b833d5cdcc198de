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
// Gives the active monster these buffs, and its pet those with `forPet`, until one second after the last
// call. `share`, from 0 to 1, weakens them.
void startOrProlongBuffs(std::span<const FrenzyBuff>, float share);
void endBuffs(std::span<const FrenzyBuff>);
}  // namespace GameLogic
