#pragma once
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace GameLogic {
constexpr double meleeWindUp = 0.8;  // share of the attack period before a melee blow hits

// startMeleeAttack() and startRangedAttack() do nothing if the attacker is busy, stunned or dead.
void startMeleeAttack(CharacterInstance&, CharacterInstance& target);
void startRangedAttack(CharacterInstance&, CharacterInstance& target);
// Starts the attack that the character uses, ranged or melee. Only developer tools and tests use this yet.
void startAttack(CharacterInstance&, CharacterInstance& target);

// Waits for the moment of the blow, then hits the target if that is still possible.
Routine<> CmdAttackMelee(Fighter attacker, Fighter target);
// Shoots at the target. A projectile that flies in a curve goes to the place `aim` instead.
Routine<> CmdAttackRanged(Fighter attacker, Vector3 aim, Fighter target);

// Returns the seconds between two attacks; 0 if the character never attacks.
float attackPeriodWithoutBuffs(const CharacterInstance&);
// Whether the present blow is a heavy one: each third blow of a monster or boss is. Heavy blows look and
// sound stronger, but deal the same damage as others.
bool isHeavyBlow(const CharacterInstance& attacker);

// Records for both characters that one has attacked the other. Skills can use this to choose their targets.
void recordOpponents(Fighter attacker, Fighter target);
}  // namespace GameLogic
