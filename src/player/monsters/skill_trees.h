#pragma once
#include <string>

#include "engine/scene/routine.h"

// Commands that upgrade and reset a monster's skill trees.
namespace GameLogic {
// Buys the next level of a node for one skill point. Returns false if the monster cannot get that level now.
bool CmdUpgradeSkillNode(const std::string& monsterId, size_t skill, size_t node);

// Stands for all skill trees of a monster, in place of the number of one tree.
constexpr int allTrees = -1;
// Resets skill trees, and gives the skill points back. Free once in each tier of evolution, then for gems.
Routine<bool> CmdRespecMonsterSkillTrees(std::string monsterId, int tree = allTrees);
}  // namespace GameLogic
