#pragma once
#include <string>
#include <vector>

namespace GameLogic {
// A node of a skill tree, and how much of it the player has bought.
struct SkillTreeNode {
  std::string ID;
  bool Unlocked = false;
  // Despite its name, the number of levels of this node that the player has bought.
  int UnlockedLevelIndex = 0;
};

// The skill tree of one skill. Its nodes have the same order as in the tables.
struct SkillTree {
  std::string Identifier;  // the id of the skill
  std::vector<SkillTreeNode> Nodes;
};
}  // namespace GameLogic
