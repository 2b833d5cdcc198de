#pragma once
#include "logic/characters/character_instance.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
// Uses the character's skill in this slot. Returns false if that is not possible now.
bool CmdActivateSkill(CharacterInstance&, size_t slot);

// Each group of skills has one button. Puts this skill on it, in place of the old one.
void CmdAssignActiveSkill(CharacterInstance&, data::SkillType);
void CmdInspectSkill(SkillInstance&);

// Unlocks the skill for the player. The active monster gets it at once, with rank 1.
void CmdUnlockSkill(data::SkillType);
// Raises the skill's rank, for dust. Nothing uses this yet.
bool CmdRankUpSkill(CharacterInstance&, SkillInstance&);
}  // namespace GameLogic
