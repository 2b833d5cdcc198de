#pragma once
#include <span>

#include "data/enums/characters.h"

namespace GameLogic {
// What a frenzy makes stronger, as long as it is kept up: of the monster that fights, and of its pet.
struct FrenzyBuff {
  data::BaseStatProperty stat;
  float modifier;
  bool forPet;
};
void refreshBuffs(std::span<const FrenzyBuff>, float share);  // of their modifiers, for one more second
void endAll(std::span<const FrenzyBuff>);
}  // namespace GameLogic
