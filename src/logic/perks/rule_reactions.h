#pragma once
#include "logic/characters/character_instance.h"

// Rules of a run that answer what happens in the fight, as perks do.
namespace GameLogic {
void strengthenByRules(CharacterInstance& monster);                           // who has used a skill
void weakenByRules(CharacterInstance& monster, CharacterInstance& attacker);  // who was hurt
double deflectedShareByRules(data::DamageType);  // the share of a blow that defenders send back
}  // namespace GameLogic
