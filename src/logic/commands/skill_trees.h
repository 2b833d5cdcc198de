#pragma once
#include <string>

#include "engine/scene/routine.h"

// A monster's skill trees. The monster gets a skill point with each level.
namespace GameLogic {
// Buys the next level of a node for one skill point; the first level unlocks the node. Returns false if the
// monster cannot get this level now.
bool CmdUpgradeSkillNode(const std::string& monsterId, size_t skill, size_t node);

// Stands for all skill trees of a monster, in place of the number of one tree.
constexpr int allTrees = -1;
// Resets one skill tree, or all, and gives the skill points back. This is free once in each tier of
// evolution, and costs gems afterwards.
Routine<bool> CmdRespecMonsterSkillTrees(std::string monsterId, int tree = allTrees);
}  // namespace GameLogic
