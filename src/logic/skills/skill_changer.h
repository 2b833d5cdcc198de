#pragma once
#include <map>
#include <string>

#include "data/skills/skill_data.h"
#include "logic/player/skill_tree.h"

namespace GameLogic {
// The changed values of one component of a skill.
struct SkillChange {
  data::SkillChangeData ChangeData;
  // If this change belongs to a state, into which a skill can be put for some time: the state's record. Null
  // if the change comes from the skill tree.
  const data::StateNodeData* StateNode = nullptr;
};

// Collects the changes to parts of a skill, such as its actions and passives. They come from the skill tree,
// and from states into which the skill can be put for some time. If the tree changes the same field several
// times, the last value counts.
class SkillChanger {
 public:
  SkillTree TreeProgress;

  // Replaces all changes by those that the player has unlocked in this skill tree.
  void Initialise(const std::vector<data::SkillTreeNodeData>& tree);
  void AddChange(const data::SkillTreeNodeLevelData&);
  // Adds the changes that belong to a state, into which the skill can be put for some time. If a part of the
  // skill already has a change, for example by the skill tree, that one stays.
  void AddNode(const data::StateNodeData&);

  // Returns the changes to this component of the skill; null if there are none.
  const SkillChange* GetSkillComponentChange(std::string_view componentId) const;
  const std::map<std::string, SkillChange, std::less<>>& changes() const { return m_concernedNodes; }

 private:
  // The change of each component of the skill, by the component's id.
  std::map<std::string, SkillChange, std::less<>> m_concernedNodes;
};
}  // namespace GameLogic
