#pragma once
#include <string>

#include "player/items/runestones.h"

namespace data {
enum class SkillType : int;
}

// Commands for runestones, which improve skills. So far, only developer commands can give them to a player.
namespace GameLogic {
// Adds a runestone, or ranks it up if the player has it. Returns false if there is no such runestone.
bool CmdGainRunestone(const std::string& runestoneId);
void CmdRankUpRunestone(RunestoneInstance&);
void CmdEvolveRunestone(
    RunestoneInstance&);  // raises the runestone's level, but only if the player has enough duplicates
void CmdUnlockRunestone(RunestoneInstance&);
// Selects a runestone for the skill; an empty Ref selects none. The pet has a selection of its own.
void CmdSelectRunestone(data::SkillType, RunestoneSelectionSource, Ref<RunestoneInstance>);
void CmdInspectRunestone(RunestoneInstance&);
}  // namespace GameLogic
