#pragma once
#include "logic/combat/death_system.h"

namespace GameLogic {
// Marks the character as dead, and raises CharacterKilled. The body stays: to have it removed later, call
// DeathSystem::killCharacter() instead.
void CmdKillCharacter(CharacterInstance&, const Death&);
void CmdDestroyCharacter(CharacterInstance&);  // removes the character from the game at once
// Revives the character where it died, with this share of its hit points.
void CmdReviveCharacter(CharacterInstance&, float normalizedHpGain);
// Revives the character without the event CharacterRevived, so no perk protects it afterwards. Moves even a
// living character to PositionAtTimeOfDeath.
void CmdRestoreCharacter(CharacterInstance&, float normalizedHpGain);
}  // namespace GameLogic
