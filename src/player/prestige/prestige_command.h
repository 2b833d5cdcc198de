#pragma once
#include <optional>

#include "engine/scene/routine.h"
#include "player/rewards/reward.h"

namespace GameLogic {
// Lets the player start again in district 1. Returns the reward that the server has given him for it. If that
// fails, returns none and changes nothing.
Routine<std::optional<Reward>> CmdPrestige();
}  // namespace GameLogic
