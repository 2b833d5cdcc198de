#pragma once
#include "fight/combat/death_system.h"

namespace GameLogic {
// Marks the character as dead, but leaves its body. DeathSystem::killCharacter() also removes the bodies of
// defenders and helpers.
void CmdKillCharacter(CharacterInstance&, const Death&);
void CmdDestroyCharacter(CharacterInstance&);  // removes the character from the game at once
// Revives the character at its PositionAtTimeOfDeath, with this share of its maximum hit points.
void CmdReviveCharacter(CharacterInstance&, float healthShare);
// Revives or heals the character, and moves it to its PositionAtTimeOfDeath. Does not raise the event
// CharacterRevived.
void CmdRestoreWithoutEvent(CharacterInstance&, float healthShare);
}  // namespace GameLogic
