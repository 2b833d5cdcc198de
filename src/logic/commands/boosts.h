#pragma once
#include <string>

#include "engine/scene/ref.h"

namespace data {
enum class BoostType : int;
}

namespace GameLogic {
class DungeonBoost;
class Skill;

// Starts or restarts a timed boost. Only a developer command uses this yet.
void CmdActivateBoost(data::BoostType, const std::string& analyticsSourceId);
void CmdStopBoost(data::BoostType);

// Applies the effect of a box in the street, such as a buff. `hitBy` is the skill that hit it, if any.
void CmdActivateDungeonBoost(DungeonBoost&, Ref<Skill> hitBy = {});
}  // namespace GameLogic
