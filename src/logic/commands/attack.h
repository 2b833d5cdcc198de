#pragma once
#include "logic/characters/character_instance.h"

namespace GameLogic {
// Begins an attack of its kind on the target, which ends with the character. Nothing if it attacks already,
// or cannot.
void startAttack(CharacterInstance&, CharacterInstance& target);

// Winds up, and strikes whoever is still there.
Routine<> CmdAttackMelee(Ref<CharacterInstance> attacker, Ref<CharacterInstance> target);
// Shoots at a point. The next shot can follow when this ends.
Routine<> CmdAttackRanged(Ref<CharacterInstance> attacker, Vector3 aim, Ref<CharacterInstance> target);

// Each remembers the other: skills ask who attacked whom.
void getToKnow(Ref<CharacterInstance> attacker, Ref<CharacterInstance> target);
}  // namespace GameLogic
