#pragma once
#include "logic/combat/death_system.h"

namespace GameLogic {
// Does not remove the body. Use DeathSystem::killCharacter() for that.
void CmdKillCharacter(CharacterInstance&, const Death&);
void CmdDestroyCharacter(CharacterInstance&);  // removes the character from the game at once
// Revives the character where it died, with this share of its hit points.
void CmdReviveCharacter(CharacterInstance&, float normalizedHpGain);
// Revives or heals the character, and moves it to its PositionAtTimeOfDeath.
void CmdRestoreCharacter(CharacterInstance&, float normalizedHpGain);
}  // namespace GameLogic
