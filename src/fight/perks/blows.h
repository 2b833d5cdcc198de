#pragma once
#include "fight/characters/character_instance.h"

namespace GameLogic {
struct Blow;

// Returns the blow as the perks of both characters change it: its damage, and whether it is critical.
Blow applyPerksToBlow(const CharacterInstance& source, const CharacterInstance& target, Blow);
// Returns how much the perks of the target raise the chance that it dodges this blow.
double dodgeChanceFromPerks(const CharacterInstance* source, const CharacterInstance& target, const Blow&);
}  // namespace GameLogic
