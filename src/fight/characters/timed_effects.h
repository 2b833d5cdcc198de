#pragma once
#include "fight/characters/character_instance.h"
#include "player/characters/character_instance_data.h"

namespace GameLogic {
// Returns everything that changes this stat during a fight, such as perks, buffs and skills. Reading only the
// buffs would miss the rest.
StatFactors GetSummedBuffs(const CharacterInstance&, data::BaseStat);
}  // namespace GameLogic
