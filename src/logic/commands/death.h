#pragma once
#include "logic/combat/death_system.h"

namespace GameLogic {
// Marks the character as dead, but leaves its body. DeathSystem::killCharacter() also removes the body later.
void CmdKillCharacter(CharacterInstance&, const Death&);
void CmdDestroyCharacter(CharacterInstance&);  // removes the character from the game at once
// Revives the character where it died, with this share of its hit points.
void CmdReviveCharacter(CharacterInstance&, float normalizedHpGain);
// Like CmdReviveCharacter(), but without its event. Moves even a living character to PositionAtTimeOfDeath.
void CmdRestoreCharacter(CharacterInstance&, float normalizedHpGain);
}  // namespace GameLogic
