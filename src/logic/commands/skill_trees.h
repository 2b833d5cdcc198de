#pragma once
#include <string>

#include "engine/scene/routine.h"

// A monster's skill trees. The monster gets a skill point with each level.
namespace GameLogic {
// Buys the next level of a node for one skill point. Returns false if the monster cannot get that level now.
bool CmdUpgradeSkillNode(const std::string& monsterId, size_t skill, size_t node);

// Stands for all skill trees of a monster, in place of the number of one tree.
constexpr int allTrees = -1;
// Resets skill trees, and gives the skill points back. Free once in each tier of evolution, then for gems.
Routine<bool> CmdRespecMonsterSkillTrees(std::string monsterId, int tree = allTrees);
}  // namespace GameLogic
