#pragma once
#include "logic/characters/character_instance.h"

// What the special rules of a run, its DungeonModifiers, do in the fight.
namespace GameLogic {
// Gives the monster a buff for each special rule of the run that asks for one. Called after the monster has
// used a skill.
void strengthenByRules(CharacterInstance& monster);
// May stun, freeze or poison the monster, if the fight has a special rule for this (a DungeonModifier).
// Called after the attacker has hurt the monster.
void weakenByRules(CharacterInstance& monster, CharacterInstance& attacker);
// With a special rule of the fight (a DungeonModifier), defenders return a share of the damage to the
// attacker. Returns this share; 0 if the fight has no such rule.
double deflectedShareByRules(data::DamageType);
}  // namespace GameLogic
