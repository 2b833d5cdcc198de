#pragma once
#include <string>

#include "logic/characters/character_instance.h"

namespace GameLogic {
// Makes another monster of the squad the active one, if that is possible now.
//
// If the active monster is dead, waits until a switch is possible. The first living monster then enters,
// whatever `characterIndex` is.
Routine<> CmdSwitchActiveCharacter(size_t characterIndex);
bool IsSwapping();                 // whether one monster of the squad is just taking another one's place
Routine<> playExitExceptLeader();  // lets all monsters but the leader leave the street, after a boss fight
// Switches to the monster with this id, as CmdSwitchActiveCharacter(size_t) does. Nothing happens if the
// monster is not in the squad. Nothing uses this yet.
void CmdSwitchActiveCharacter(std::string_view characterId);
// Changes the active monster at once, without any animation. If the id is not in the squad, the first monster
// becomes active. Nothing uses this yet.
void CmdSetActiveCharacter(std::string_view characterId);

// Puts a monster of the collection into the squad, in place of `squadMonsterId`. If that id is empty, the
// monster needs a free slot.
void CmdSwapWithCollection(const std::string& squadMonsterId, const std::string& collectionMonsterId);
// Gives the player a monster and adds it to the squad. Returns none if that fails. Only a command for
// developers and tests use this yet.
Fighter CmdUnlockCharacter(const std::string& monsterId);
}  // namespace GameLogic
