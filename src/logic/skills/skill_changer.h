#pragma once
#include <map>
#include <string>

#include "data/skills/skill_data.h"
#include "logic/player/skill_tree.h"

namespace GameLogic {
// What is changed in one component of a skill.
struct SkillChange {
  data::SkillChangeData ChangeData;
  const data::StateNodeData* StateNode = nullptr;  // null if the skill tree makes the change, and not a state
};

// Collects what the skill tree and the states of a skill change in its components. Changes of the same
// component are joined. If two set the same field, the later one counts.
class SkillChanger {
 public:
  SkillTree TreeProgress;

  // Starts again with the changes of this tree.
  void Initialise(const std::vector<data::SkillTreeNodeData>& tree);
  void AddChange(const data::SkillTreeNodeLevelData&);
  void AddNode(const data::StateNodeData&);  // does nothing for a component that the skill tree changes

  // Returns null if this component is not changed.
  const SkillChange* GetSkillComponentChange(std::string_view componentId) const;
  const std::map<std::string, SkillChange, std::less<>>& changes() const { return m_concernedNodes; }

 private:
  std::map<std::string, SkillChange, std::less<>> m_concernedNodes;  // by the component's id
};
}  // namespace GameLogic
