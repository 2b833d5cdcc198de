#pragma once
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
constexpr double meleeWindUp = 0.8;  // share of the attack period before a melee blow hits

// startMeleeAttack() and startRangedAttack() do nothing if the attacker is busy, stunned or dead.
void startMeleeAttack(CharacterInstance&, CharacterInstance& target);
void startRangedAttack(CharacterInstance&, CharacterInstance& target);
// Starts a ranged attack if the attacker's UsesRangedAttack() is true, and a melee attack otherwise. The game
// does not use this yet, only developer tools and tests do.
void startAttack(CharacterInstance&, CharacterInstance& target);

// Waits for the moment of the blow. Then hits the target, if it is alive, in range and still the attacker's
// TargetCharacter, and if the attacker has not begun a skill.
Routine<> CmdAttackMelee(Fighter attacker, Fighter target);
// Shoots a projectile at the target. A projectile that flies in a curve is aimed at the point `aim` instead.
// The routine ends when the next shot can follow.
Routine<> CmdAttackRanged(Fighter attacker, Vector3 aim, Fighter target);

// Adds the target to the attacker's AttackedCharacters, and the attacker to the target's
// AttackedByCharacters. Skills can choose their targets from these lists.
void recordOpponents(Fighter attacker, Fighter target);
}  // namespace GameLogic
