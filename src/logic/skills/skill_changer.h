#pragma once
#include <map>
#include <string>

#include "data/skills/skill_data.h"
#include "logic/player/skill_tree.h"

namespace GameLogic {
// The changed values of one component of a skill.
struct SkillChange {
  data::SkillChangeData ChangeData;
  // The entry of a SkillState that makes this change; null if the skill tree makes it.
  const data::StateNodeData* StateNode = nullptr;
};

// Collects the changes to a skill, for example from its skill tree.
class SkillChanger {
 public:
  SkillTree TreeProgress;

  // Replaces all changes by those of the skill tree's nodes that are unlocked in TreeProgress.
  void Initialise(const std::vector<data::SkillTreeNodeData>& tree);
  // Adds the changes of this level of the skill tree. They replace earlier values of the same fields.
  void AddChange(const data::SkillTreeNodeLevelData&);
  // Adds the changes that a state of the skill makes to components that have no change yet.
  void AddNode(const data::StateNodeData&);

  // Returns the changes to this component of the skill; null if there are none.
  const SkillChange* GetSkillComponentChange(std::string_view componentId) const;
  const std::map<std::string, SkillChange, std::less<>>& changes() const { return m_concernedNodes; }

 private:
  // The changes to the skill's components, by the component's id.
  std::map<std::string, SkillChange, std::less<>> m_concernedNodes;
};
}  // namespace GameLogic
