#pragma once
#include <string>

#include "logic/characters/character_instance.h"

namespace GameLogic {
// Switches to this monster of the squad; after a death, to the first living one.
Routine<> CmdSwitchActiveCharacter(size_t characterIndex);
bool IsSwapping();                 // whether one monster of the squad is just taking another one's place
Routine<> playExitExceptLeader();  // lets all monsters but the leader leave the street, after a boss fight
// Switches to the monster with this id. Nothing uses this yet.
void CmdSwitchActiveCharacter(std::string_view characterId);
// Changes the active monster at once, without any animation. Nothing uses this yet.
void CmdSetActiveCharacter(std::string_view characterId);

// Moves a monster into the squad; into a free slot if `squadMonsterId` is empty.
void CmdSwapWithCollection(const std::string& squadMonsterId, const std::string& collectionMonsterId);
// Adds a new monster to the squad. Only a developer command uses this yet.
Fighter CmdUnlockCharacter(const std::string& monsterId);
}  // namespace GameLogic
