#pragma once
#include "fight/characters/character_instance.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
// Uses the character's skill in this slot. Returns false if that is not possible now.
bool CmdActivateSkill(CharacterInstance&, size_t slot);

// Puts a skill on the button of its group, in place of the old one. The character learns it if necessary.
void CmdAssignActiveSkill(CharacterInstance&, data::SkillType);
void CmdInspectSkill(SkillInstance&);

// Gives the active monster a skill that the player has unlocked, with rank 1.
void teachActiveMonster(data::SkillType);
// Raises the skill's rank, for dust. Returns false if the player has too little dust. Nothing uses this yet.
bool CmdRankUpSkill(CharacterInstance&, SkillInstance&);
}  // namespace GameLogic
