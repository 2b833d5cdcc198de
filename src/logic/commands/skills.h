#pragma once
#include "logic/characters/character_instance.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
// Uses the skill that stands in this place of the character's own, or the next sequence of one that waits for
// it. False if it cannot be used now.
bool CmdActivateSkill(CharacterInstance&, size_t slot);

// On the button of its group, in place of the one that was there. Who does not have the skill gets it.
void CmdAssignActiveSkill(CharacterInstance&, data::SkillType);
void CmdInspectSkill(SkillInstance&);

void CmdUnlockSkill(data::SkillType);  // the monster that fights has it from now on, at its first rank
// For dust; false if there is too little.
bool CmdRankUpSkill(CharacterInstance&, SkillInstance&);
}  // namespace GameLogic
