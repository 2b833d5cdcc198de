#pragma once
#include <string>

#include "engine/scene/routine.h"

// What a monster learns, for the skill points that its levels bring.
namespace GameLogic {
// The next level of a node; the first one unlocks it. False if the monster's tier or points do not suffice.
bool CmdUpgradeSkillNode(const std::string& monsterId, size_t skill, size_t node);

// Gives back the points of all trees, or of one. Once in each tier it costs nothing, then gems.
constexpr int allTrees = -1;
Routine<bool> CmdRespecMonsterSkillTrees(std::string monsterId, int tree = allTrees);
}  // namespace GameLogic
