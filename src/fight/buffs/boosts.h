#pragma once
#include <string>

#include "engine/scene/ref.h"

namespace data {
enum class BoostType : int;
}

namespace GameLogic {
class DungeonBoost;
class Skill;

// Starts a timed boost, or restarts it with its full time. Only a developer command and tests use this yet.
void CmdActivateBoost(data::BoostType, const std::string& analyticsSourceId);
void CmdStopBoost(data::BoostType);

// Applies the effect of a box in the street, such as a buff. `hitBy` is the skill that hit it, if any.
void CmdActivateDungeonBoost(DungeonBoost& box, Ref<Skill> hitBy = {});
}  // namespace GameLogic
