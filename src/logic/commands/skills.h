#pragma once
#include "logic/characters/character_instance.h"

namespace GameLogic {
// On the button of its group, in place of the one that was there. Who does not have the skill gets it.
void CmdAssignActiveSkill(CharacterInstance&, data::SkillType);
void CmdInspectSkill(SkillInstance&);
}  // namespace GameLogic
