#pragma once
#include <string>

#include "logic/items/runestones.h"

namespace data {
enum class SkillType : int;
}

// What the player does with his runestones. It is saved at once.
namespace GameLogic {
// One that he has already makes it rank up, and evolve as often as that allows. False if there is no such
// stone.
bool CmdGainRunestone(const std::string& runestoneId);
void CmdRankUpRunestone(RunestoneInstance&);
void CmdEvolveRunestone(RunestoneInstance&);  // if its ranks suffice
void CmdUnlockRunestone(RunestoneInstance&);
// In place of the one that this source has chosen for the skill; none: the skill as it is.
void CmdSelectRunestone(data::SkillType, RunestoneSelectionSource, Ref<RunestoneInstance>);
void CmdInspectRunestone(RunestoneInstance&);
}  // namespace GameLogic
