#pragma once
#include "logic/characters/character_instance.h"
#include "logic/characters/character_instance_data.h"

namespace GameLogic {
// What everything that runs on a character for a while makes of a stat. Whatever starts such effects, a buff
// or a skill, is asked here and nowhere else.
RunningEffects effectsOn(const CharacterInstance&, data::BaseStat);
}  // namespace GameLogic
