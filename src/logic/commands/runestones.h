#pragma once
#include <string>

#include "logic/items/runestones.h"

namespace data {
enum class SkillType : int;
}

// Changes of the player's runestones. The profile is saved a few seconds later. So far, the player gets and
// selects runestones only with commands for developers.
namespace GameLogic {
// Adds a runestone. If the player owns it already, it ranks up instead, and evolves as often as it can.
// Returns false if there is no such runestone.
bool CmdGainRunestone(const std::string& runestoneId);
void CmdRankUpRunestone(RunestoneInstance&);
void CmdEvolveRunestone(RunestoneInstance&);  // raises its level if the player has got enough duplicates
void CmdUnlockRunestone(RunestoneInstance&);
// Selects a runestone for the skill, in place of the one that the same source has selected: the player or his
// pet. An empty Ref only removes the old one.
void CmdSelectRunestone(data::SkillType, RunestoneSelectionSource, Ref<RunestoneInstance>);
void CmdInspectRunestone(RunestoneInstance&);
}  // namespace GameLogic
