#pragma once
#include <string>

#include "engine/scene/ref.h"

namespace data {
enum class BoostType : int;
}

namespace GameLogic {
class DungeonBoost;
class Skill;

void CmdActivateBoost(data::BoostType, const std::string& analyticsSourceId);  // one that runs begins again
void CmdStopBoost(data::BoostType);

// The box works: on the monster's enemies or on its own side, as its perk says, and it pays.
void CmdActivateDungeonBoost(DungeonBoost&, Ref<Skill> = {});
}  // namespace GameLogic
