#pragma once
#include <optional>

#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
// Sets the enemy that the character attacks, and the place to which it is sent. An empty argument removes
// that target. Does nothing if `target` is a pet.
void CmdSetCharacterTarget(CharacterInstance&, Fighter target, std::optional<Vector3> manualTargetPos = {});
// Sets how the character moves. With a destination it finds its way round obstacles; without one it moves
// straight on.
void CmdSetCharacterVelocityAndFacing(CharacterInstance&, Vector3 velocity, Vector3 facing,
                                      std::optional<Vector3> destination = {});
// Begins (`state` is true) or ends a condition such as a stun. The caller has to measure the time: no
// condition ends by itself.
void CmdSetCharacterCondition(CharacterInstance&, data::CharacterCondition, bool state);
// On guard, the character stays where it is until an enemy comes near. Only tests use this yet.
void CmdSetCharacterGuardMode(CharacterInstance&, bool guardEnabled);
void CmdStopAttack(CharacterInstance&);
// Stops the character's attack, and its teleport by CmdBlinkCharacter(). If `stopSkills` is true, also stops
// its skills, as at its death.
void CmdInterruptCharacter(CharacterInstance&, bool stopSkills);
// Interrupts a boss: stops its attack and its skills, and stuns it for `stunDuration` seconds.
void CmdStartCounterSkill(CharacterInstance& boss, float stunDuration);

// Throws the character in this direction until drag has stopped it. Nothing happens if it is dead or
// invulnerable.
Routine<> CmdPushCharacter(Fighter, Vector3 pushVelocity, float dragPerSecond = 8);
// Waits `waitBefore` seconds, then moves the character to the free place nearest to `target`, like a
// teleport, and restores all its hit points.
Routine<> CmdBlinkCharacter(Fighter, Vector3 target, double waitBefore);
}  // namespace GameLogic
