#pragma once
#include <map>
#include <string>

#include "data/skills/skill_data.h"
#include "logic/player/skill_tree.h"

namespace GameLogic {
// What one component of a skill becomes.
struct SkillChange {
  data::SkillChangeData ChangeData;
  const data::StateNodeData* StateNode = nullptr;  // of a state; none if an upgrade makes the change
};

// What the owner's progress in a skill's tree, and the skill's own states, change in it. Nodes that change
// the same component add up; where they disagree, the last one holds.
class SkillChanger {
 public:
  SkillTree TreeProgress;

  void Initialise(const std::vector<data::SkillTreeNodeData>& tree);  // begins anew
  void AddChange(const data::SkillTreeNodeLevelData&);
  void AddNode(const data::StateNodeData&);  // upgrades go first

  const SkillChange* GetSkillComponentChange(std::string_view componentId) const;  // none if it stays
  const std::map<std::string, SkillChange, std::less<>>& changes() const { return m_concernedNodes; }

 private:
  std::map<std::string, SkillChange, std::less<>> m_concernedNodes;  // by the component's name
};
}  // namespace GameLogic
