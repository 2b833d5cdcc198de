#pragma once
#include <string>

#include "engine/scene/ref.h"

namespace data {
enum class BoostType : int;
}

namespace GameLogic {
class DungeonBoost;
class Skill;

// Starts a timed boost. One that is running starts again, with its full time. The game does not use this yet,
// only a command for developers and tests do.
void CmdActivateBoost(data::BoostType, const std::string& analyticsSourceId);
void CmdStopBoost(data::BoostType);

// Applies the effect of a box in the street: a buff for the player's characters or for their enemies, coins
// or tokens. `skill` is the skill that broke the box, if one did.
void CmdActivateDungeonBoost(DungeonBoost&, Ref<Skill> = {});
}  // namespace GameLogic
