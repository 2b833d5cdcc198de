#pragma once
#include <span>

#include "data/enums/characters.h"

namespace GameLogic {
// A stat that FrenzySystem or SuperFrenzySystem raises, for the active monster and, with `forPet`, for its
// pet.
struct FrenzyBuff {
  data::BaseStatProperty stat;
  float modifier;
  bool forPet;
};
// Lets these buffs work for one second from now. `strength` is a factor for each `modifier`.
void grantBuffsForOneSecond(std::span<const FrenzyBuff>, float strength);
void endBuffs(std::span<const FrenzyBuff>);
}  // namespace GameLogic
