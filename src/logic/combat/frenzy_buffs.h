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
// Starts these buffs, or lets running ones last one more second from now. Their modifiers are multiplied by
// `share`.
void startOrProlongBuffs(std::span<const FrenzyBuff>, float share);
void endBuffs(std::span<const FrenzyBuff>);
}  // namespace GameLogic
