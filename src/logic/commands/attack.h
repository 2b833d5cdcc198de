#pragma once
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
constexpr double meleeWindUp = 0.8;  // share of the attack period before a melee blow hits

// Does nothing if the attacker is busy, stunned or dead.
void startMeleeAttack(CharacterInstance&, CharacterInstance& target);
void startRangedAttack(CharacterInstance&, CharacterInstance& target);
// Starts the attack that the character uses, ranged or melee.
void startAttack(CharacterInstance&, CharacterInstance& target);

// Waits for the moment of the blow, then hits the target if that is still possible.
Routine<> CmdAttackMelee(Fighter attacker, Fighter target);
// Shoots at the target, or at `aim` if the projectile flies in a curve.
Routine<> CmdAttackRanged(Fighter attacker, Vector3 aim, Fighter target);

// Records for both characters that one has attacked the other.
void recordOpponents(Fighter attacker, Fighter target);
}  // namespace GameLogic
