#pragma once
#include <string>

namespace data {
enum class BoostType : int;
enum class SkillType : int;
}  // namespace data

namespace GameLogic {
class DungeonBoost;

void CmdActivateBoost(data::BoostType, const std::string& analyticsSourceId);  // one that runs begins again
void CmdStopBoost(data::BoostType);

// The box works: on the monster's enemies or on its own side, as its perk says, and it pays.
void CmdActivateDungeonBoost(DungeonBoost&, data::SkillType fromSkill);
}  // namespace GameLogic
