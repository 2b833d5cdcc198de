#pragma once
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
constexpr double meleeWindUp = 0.8;  // the share of an attack after which its blow lands

// Begin an attack on the target, which ends with the character. Nothing if it attacks already, or cannot.
void startMeleeAttack(CharacterInstance&, CharacterInstance& target);
void startRangedAttack(CharacterInstance&, CharacterInstance& target);
void startAttack(CharacterInstance&, CharacterInstance& target);  // of its own kind

// Winds up, and strikes whoever is still there.
Routine<> CmdAttackMelee(Fighter attacker, Fighter target);
// Shoots at a point. The next shot can follow when this ends.
Routine<> CmdAttackRanged(Fighter attacker, Vector3 aim, Fighter target);

// Each remembers the other: skills ask who attacked whom.
void rememberAttack(Fighter attacker, Fighter target);
}  // namespace GameLogic
