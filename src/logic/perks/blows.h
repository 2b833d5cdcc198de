#pragma once
#include "logic/characters/character_instance.h"

namespace GameLogic {
struct Blow;

// What the perks of both sides make of a blow: how hard it is, and whether it is critical.
Blow changedByPerks(const CharacterInstance& source, const CharacterInstance& target, Blow);
// The chance that they let the target dodge it, besides its own one.
double dodgeByPerks(const CharacterInstance* source, const CharacterInstance& target, const Blow&);
}  // namespace GameLogic
