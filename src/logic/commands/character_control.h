#pragma once
#include <optional>

#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
// Sets the enemy to attack and the place to go to; empty arguments clear them.
void CmdSetCharacterTarget(CharacterInstance&, Fighter target, std::optional<Vector3> manualTargetPos = {});
// Sets how the character moves. With a destination, it goes round obstacles.
void CmdSetCharacterVelocityAndFacing(CharacterInstance&, Vector3 velocity, Vector3 facing,
                                      std::optional<Vector3> destination = {});
// Reports that a condition, such as a stun, begins or ends. Its beginning interrupts the character.
void CmdSetCharacterCondition(CharacterInstance&, data::CharacterCondition, bool state);
// Makes the character wait until an enemy comes near. Only tests use this yet.
void CmdSetCharacterGuardMode(CharacterInstance&, bool guardEnabled);
void CmdStopAttack(CharacterInstance&);
// Stops the character's attack and teleport, with `stopSkills` also its skills.
void CmdInterruptCharacter(CharacterInstance&, bool stopSkills);
// Stops the boss's attack and skills, and stuns it for this many seconds.
void CmdStartCounterSkill(CharacterInstance& boss, float stunDuration);

// Throws the character in this direction; drag slows it down until it stops.
Routine<> CmdPushCharacter(Fighter, Vector3 pushVelocity, float dragPerSecond = 8);
// After `waitBefore` seconds, teleports the character to `target` or near it, and heals it fully.
Routine<> CmdBlinkCharacter(Fighter, Vector3 target, double waitBefore);
}  // namespace GameLogic
