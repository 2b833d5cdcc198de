#pragma once
#include <string>

#include "engine/scene/routine.h"

// How the player's monsters grow. False if nothing comes of it: then nothing is paid either.
namespace GameLogic {
// The next level, for experience potions. It brings a skill point.
Routine<bool> CmdBuyMonsterLevel(std::string monsterId);

// So many steps of evolution at once, for the monster's own materials and no farther than into the next tier.
// Who shows what they bring listens to MonsterEvoUp and MonsterEvoTierUp; silent ones raise neither.
Routine<bool> CmdBuyMonsterEvo(std::string monsterId, int steps, bool silent = false);

// Back by a step, or into the tier below: only to try things out.
void CmdLowerMonsterEvo(const std::string& monsterId, bool wholeTier);
}  // namespace GameLogic
