#pragma once
#include "logic/characters/character_instance.h"

// What the special rules of a run, its DungeonModifiers, do in the fight.
namespace GameLogic {
// Gives the monster the buffs that special rules grant after a skill.
void strengthenByRulesAfterSkill(CharacterInstance& monster);
// May stun, freeze or poison a monster after a hit, if a special rule says so.
void weakenByRules(CharacterInstance& monster, CharacterInstance& attacker);
// Returns the share of the damage that special rules send back to the attacker; 0 if none does.
double deflectedShareByRules(data::DamageType);
}  // namespace GameLogic
