#pragma once
#include <string>
#include <vector>

namespace GameLogic {
// A node of a skill tree, and what the player has bought of it.
struct SkillTreeNode {
  std::string ID;
  bool Unlocked = false;
  int UnlockedLevelIndex = 0;  // number of levels bought; unlocking the node costs another point
};

// The skill tree of one skill. Its nodes have the same order as in the tables.
struct SkillTree {
  std::string Identifier;  // the id of the skill
  std::vector<SkillTreeNode> Nodes;
};
}  // namespace GameLogic
