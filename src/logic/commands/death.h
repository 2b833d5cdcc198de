#pragma once
#include "logic/combat/death_system.h"

namespace GameLogic {
// Dead, and everybody hears it. Binder::DeathSystem also takes the body away.
void CmdKillCharacter(CharacterInstance&, const Death&);
void CmdDestroyCharacter(CharacterInstance&);  // out of the world, at once
// Where it fell, with so much of its life.
void CmdReviveCharacter(CharacterInstance&, float normalizedHpGain);
// The same for one that may be alive: nobody is told, and no armour protects it for having come back.
void CmdRestoreCharacter(CharacterInstance&, float normalizedHpGain);
}  // namespace GameLogic
