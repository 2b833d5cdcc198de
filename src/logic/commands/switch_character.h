#pragma once
#include <string>

#include "logic/characters/character_instance.h"

namespace GameLogic {
// Makes another monster of the squad the active one: the old one leaves, and the new one enters in its place.
// Against a boss, where the whole squad is on the field, the two swap their positions. Nothing happens if the
// switch is not possible now, for example because the new monster's waiting time is not over.
//
// If the active monster is dead, this waits until a switch is possible, and takes the first living monster of
// the squad instead of `characterIndex`.
Routine<> CmdSwitchActiveCharacter(size_t characterIndex);
bool IsSwapping();                 // whether one monster of the squad is just taking another one's place
Routine<> playExitExceptLeader();  // lets all monsters but the leader leave the street, after a boss fight
// Switches to the monster with this id, as CmdSwitchActiveCharacter(size_t) does. Nothing happens if the
// monster is not in the squad. Nothing uses this yet.
void CmdSwitchActiveCharacter(std::string_view characterId);
// Changes the active monster at once, without any animation. If the id is not in the squad, the first monster
// becomes active. Nothing uses this yet.
void CmdSetActiveCharacter(std::string_view characterId);

// Puts a monster of the collection into the squad: in place of `squadMonsterId`, or into a free slot if
// `squadMonsterId` is empty. Does nothing if the monster is not summoned yet or is in the squad already, or
// if it needs a free slot and there is none.
void CmdSwapWithCollection(const std::string& squadMonsterId, const std::string& collectionMonsterId);
// Gives the player a monster and puts it into the squad, beside the leader. Returns none if the monster is in
// the squad already, if the squad is full, or if there is no such monster. The game does not use this yet,
// only a command for developers and tests do.
Fighter CmdUnlockCharacter(const std::string& monsterId);
}  // namespace GameLogic
