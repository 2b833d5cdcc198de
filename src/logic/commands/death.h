#pragma once
#include "logic/combat/death_system.h"

namespace GameLogic {
// Marks the character as dead, and raises the event CharacterKilled. The body stays in the street. To have it
// removed later, call DeathSystem::killCharacter(), which uses this function.
void CmdKillCharacter(CharacterInstance&, const Death&);
void CmdDestroyCharacter(CharacterInstance&);  // removes the character from the game at once
// Revives the character where it died, with this share of its hit points.
void CmdReviveCharacter(CharacterInstance&, float normalizedHpGain);
// Like CmdReviveCharacter(), but does not raise CharacterRevived, so no perk protects the character
// afterwards. Also works for a living character, and moves it to PositionAtTimeOfDeath.
void CmdRestoreCharacter(CharacterInstance&, float normalizedHpGain);
}  // namespace GameLogic
