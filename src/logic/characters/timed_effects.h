#pragma once
#include "logic/characters/character_instance.h"
#include "logic/characters/character_instance_data.h"

namespace GameLogic {
// Returns how perks, buffs and skills together change this stat. Reading only the buffs would miss the rest.
StatFactors factorsOn(const CharacterInstance&, data::BaseStat);
}  // namespace GameLogic
