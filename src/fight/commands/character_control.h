#pragma once
#include <optional>

#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace GameLogic {
// Sets which enemy the character attacks, and where it must go. An empty argument removes the old value.
void CmdSetCharacterTarget(CharacterInstance&, Fighter target, std::optional<Vector3> sentTo = {});
// Sets how the character moves. If you pass a `destination`, it goes there round obstacles, otherwise
// straight on.
void CmdSetCharacterVelocityAndFacing(CharacterInstance&, Vector3 velocity, Vector3 facing,
                                      std::optional<Vector3> destination = {});
// Reports that a condition, such as a stun, begins or ends. At its beginning, also interrupts the character.
// Counts stuns, to make later ones shorter.
void CmdSetCharacterCondition(CharacterInstance&, data::CharacterCondition, bool begins);
// On guard, the character stays where it is until an enemy comes near. Only tests use this yet.
void CmdSetCharacterGuardMode(CharacterInstance&, bool waitsForEnemies);
void CmdStopAttack(CharacterInstance&);
// Stops the character's attack and teleport. Its skills go on: to end them, call StopCharacterSkills().
// `stopSkills` only tells the listeners of CharacterInterrupted whether the caller ends the skills, too.
void CmdInterruptCharacter(CharacterInstance&, bool stopSkills);
// Interrupts a boss: stops its attack and its skills, and stuns it for `stunDuration` seconds. Outside a
// frenzy, this also slows time down for a moment.
void CmdStartCounterSkill(CharacterInstance& interruptedBoss, float stunDuration);

// Throws the character in this direction until drag has stopped it. Nothing happens if it is dead or
// invulnerable.
Routine<> CmdPushCharacter(Fighter, Vector3 pushVelocity, float dragPerSecond = 8);
// Waits `waitBefore` seconds, then teleports the character to `target`, or near it, and heals it fully.
Routine<> CmdBlinkCharacter(Fighter, Vector3 target, double waitBefore);
}  // namespace GameLogic
