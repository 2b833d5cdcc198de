#pragma once
#include "logic/combat/death_system.h"

namespace GameLogic {
// Does not remove the body. Use DeathSystem::killCharacter() for that.
void CmdKillCharacter(CharacterInstance&, const Death&);
void CmdDestroyCharacter(CharacterInstance&);  // removes the character at once, without killing it
// Revives the character where it died, with this share of its hit points.
void CmdReviveCharacter(CharacterInstance&, float normalizedHpGain);
// Heals or revives the character, and moves it to PositionAtTimeOfDeath. Set that position first.
void CmdRestoreCharacter(CharacterInstance&, float normalizedHpGain);
}  // namespace GameLogic
