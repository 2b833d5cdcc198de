#pragma once
#include <string>

#include "fight/characters/character_instance.h"

namespace GameLogic {
// Tries to make this monster the active one. If the active one is dead, the squad's first living monster
// enters instead.
Routine<> CmdSwitchActiveCharacter(size_t characterIndex);
bool IsSwapping();  // whether one monster of the squad is just taking another one's place
// Returns the monster that the player's taps are for: the active one or, during a switch, the one that
// enters.
Fighter commandedMonster();
// Whether the monster lives and has rested long enough to take the leader's place.
bool canEnter(const Fighter&);
// Lets a monster fall into the street, and returns when it can fight.
Routine<> playEntrance(Fighter);
Routine<> playExitExceptLeader();  // lets all monsters but the leader leave the street, after a boss fight
// Like CmdSwitchActiveCharacter(size_t), but with the monster's id.
void CmdSwitchActiveCharacter(std::string_view characterId);
// Changes the active monster at once, without any animation. Nothing uses this yet.
void CmdSetActiveCharacter(std::string_view characterId);

// Moves a monster into the squad, in place of `squadMonsterId` or, if that id is empty, into a free slot.
void CmdSwapWithCollection(const std::string& squadMonsterId, const std::string& collectionMonsterId);
// Gives the player a monster, and adds it to the squad. Does nothing if the squad is full or already contains
// the monster. Only tests use this function.
Fighter CmdUnlockCharacter(const std::string& monsterId);

// Revives all dead monsters of the squad, and ends the waiting times for switching to another monster.
void CmdResetMonsterCooldowns();
// Replaces the active pet by this one. With an empty `petId`, the active pet is only removed.
void CmdSelectPet(const std::string& petId);
}  // namespace GameLogic
