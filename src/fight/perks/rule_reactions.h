#pragma once
#include "fight/characters/character_instance.h"

// What the special rules of a run, its DungeonModifiers, do in the fight.
namespace GameLogic {
// Gives the monster the buffs that special rules of the run grant after the use of a skill.
void strengthenByRunRulesAfterSkill(CharacterInstance& monster);
// May stun, freeze or poison a monster that the attacker has hurt, if the run has a special rule for this.
void weakenByRunRulesAfterHit(CharacterInstance& hitMonster, CharacterInstance& attacker);
// Returns the share of the damage that a special rule lets defenders deflect to the attacker; 0 if none does.
double deflectedShareByRunRules(data::DamageType);
}  // namespace GameLogic
