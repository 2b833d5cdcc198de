#pragma once
#include <string>
#include <vector>

namespace GameLogic {
// How far the player has come in a node of a skill tree.
struct SkillTreeNode {
  std::string ID;
  bool Unlocked = false;
  int UnlockedLevelIndex = 0;  // so many of its levels are bought; unlocking it costs a point by itself
};

// How far the player has come in the tree of one skill: a node for each of the definition's, in its order.
struct SkillTree {
  std::string Identifier;  // the skill's
  std::vector<SkillTreeNode> Nodes;
};
}  // namespace GameLogic
