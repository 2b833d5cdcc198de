#pragma once
#include "logic/combat/death_system.h"

namespace GameLogic {
// Marks the character as dead, and raises the event CharacterKilled. The body stays in the street. To have it
// removed later, call DeathSystem::killCharacter(), which uses this function.
void CmdKillCharacter(CharacterInstance&, const Death&);
void CmdDestroyCharacter(CharacterInstance&);  // removes the character from the game at once
// Revives the character where it died, with this share of its hit points.
void CmdReviveCharacter(CharacterInstance&, float normalizedHpGain);
// Does what CmdReviveCharacter() does, but raises no event, so that no perk protects the character after its
// return. The character may be alive: it is then moved to PositionAtTimeOfDeath.
void CmdRestoreCharacter(CharacterInstance&, float normalizedHpGain);
}  // namespace GameLogic
