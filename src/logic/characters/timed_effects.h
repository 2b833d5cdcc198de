#pragma once
#include "logic/characters/character_instance.h"
#include "logic/characters/character_instance_data.h"

namespace GameLogic {
// Returns how perks, buffs and skills together change this stat. Single buffs are only a part of the effects.
RunningEffects effectsOn(const CharacterInstance&, data::BaseStat);
}  // namespace GameLogic
