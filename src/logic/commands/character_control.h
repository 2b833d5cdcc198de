#pragma once
#include <optional>

#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
// Nothing and nowhere: it forgets its target. A pet is nobody's target.
void CmdSetCharacterTarget(CharacterInstance&, Fighter target, std::optional<Vector3> manualTargetPos = {});
// Who has a destination finds his way there; all others go straight ahead.
void CmdSetCharacterVelocityAndFacing(CharacterInstance&, Vector3 velocity, Vector3 facing,
                                      std::optional<Vector3> destination = {});
// Told when a condition begins and ends. Who gets one drops everything; the buff or skill that imposes it
// says how long it lasts.
void CmdSetCharacterCondition(CharacterInstance&, data::CharacterCondition, bool state);
// On guard it stays where it is until an enemy comes near.
void CmdSetCharacterGuardMode(CharacterInstance&, bool guardEnabled);
void CmdStopAttack(CharacterInstance&);
// Ends its attack and its blink; with stopSkills, as when it falls, also its own skills.
void CmdInterruptCharacter(CharacterInstance&, bool stopSkills);
// Drops everything and stands stunned; for a moment time slows down.
void CmdStartCounterSkill(CharacterInstance& boss, float stunDuration);

// Thrown away, until the drag has eaten the speed.
Routine<> CmdPushCharacter(Fighter, Vector3 pushVelocity, float dragPerSecond = 8);
// It vanishes and stands there whole.
Routine<> CmdBlinkCharacter(Fighter, Vector3 target, double waitBefore);
}  // namespace GameLogic
