#pragma once
#include <map>
#include <string>

#include "data/skills/skill_data.h"
#include "logic/player/skill_tree.h"

namespace GameLogic {
// The changed values of one component of a skill.
struct SkillChange {
  data::SkillChangeData ChangeData;
  // The record of the state that makes this change; null if the skill tree makes it.
  const data::StateNodeData* StateNode = nullptr;
};

// Collects the changes that a skill's tree and states make to the components of the skill. If the tree
// changes the same field of a component several times, the last value counts.
class SkillChanger {
 public:
  SkillTree TreeProgress;

  // Replaces all changes by those that the player has unlocked in this skill tree.
  void Initialise(const std::vector<data::SkillTreeNodeData>& tree);
  void AddChange(const data::SkillTreeNodeLevelData&);
  // Adds the changes that a skill's state makes. If the skill tree or another state already changes a
  // component, the earlier change stays.
  void AddNode(const data::StateNodeData&);

  // Returns the changes to this component of the skill; null if there are none.
  const SkillChange* GetSkillComponentChange(std::string_view componentId) const;
  const std::map<std::string, SkillChange, std::less<>>& changes() const { return m_concernedNodes; }

 private:
  // The change of each component of the skill, by the component's id.
  std::map<std::string, SkillChange, std::less<>> m_concernedNodes;
};
}  // namespace GameLogic
