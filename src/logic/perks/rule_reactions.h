#pragma once
#include "logic/characters/character_instance.h"

// What the special rules of a run, its DungeonModifiers, do in the fight.
namespace GameLogic {
// Gives the monster a buff for each special rule of the run that asks for one. Called after the monster has
// used a skill.
void strengthenByRules(CharacterInstance& monster);
// May stun, freeze or poison the monster, if a rule asks for that. Called after the attacker has hurt it.
void weakenByRules(CharacterInstance& monster, CharacterInstance& attacker);
// Returns the share of a blow's damage that defenders deflect to the attacker because of a rule; 0 without
// such a rule.
double deflectedShareByRules(data::DamageType);
}  // namespace GameLogic
