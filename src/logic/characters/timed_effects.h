#pragma once
#include "logic/characters/character_instance.h"
#include "logic/characters/character_instance_data.h"

namespace GameLogic {
// Returns the factors by which perks, buffs and skills change this stat. Use this instead of reading single
// buffs, so that none is forgotten.
RunningEffects effectsOn(const CharacterInstance&, data::BaseStat);
}  // namespace GameLogic
