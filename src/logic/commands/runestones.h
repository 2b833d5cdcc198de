#pragma once
#include <string>

#include "logic/items/runestones.h"

namespace data {
enum class SkillType : int;
}

// Commands for runestones, which only developers can get yet.
namespace GameLogic {
// Adds a runestone, or raises its rank if the player already has it.
bool CmdGainRunestone(const std::string& runestoneId);
void CmdRankUpRunestone(RunestoneInstance&);
void CmdEvolveRunestone(RunestoneInstance&);  // raises its level if the player has got enough duplicates
void CmdUnlockRunestone(RunestoneInstance&);
// Selects a runestone for the skill; an empty Ref selects none.
void CmdSelectRunestone(data::SkillType, RunestoneSelectionSource, Ref<RunestoneInstance>);
void CmdInspectRunestone(RunestoneInstance&);
}  // namespace GameLogic
