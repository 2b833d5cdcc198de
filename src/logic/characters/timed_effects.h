#pragma once
#include "logic/characters/character_instance.h"
#include "logic/characters/character_instance_data.h"

namespace GameLogic {
// Returns by what factors all perks, buffs and skill effects on the character change this stat. Use this
// function instead of reading single perks or buffs, so that none is forgotten.
RunningEffects effectsOn(const CharacterInstance&, data::BaseStat);
}  // namespace GameLogic
