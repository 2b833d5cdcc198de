#pragma once
#include "logic/characters/character_instance.h"

// How the special rules of a run act in the fight.
namespace GameLogic {
void strengthenByRules(CharacterInstance& monster);  // called after the monster has used a skill
// Called after the attacker has hurt the monster.
void weakenByRules(CharacterInstance& monster, CharacterInstance& attacker);
double deflectedShareByRules(data::DamageType);  // share of a blow that defenders deflect
}  // namespace GameLogic
