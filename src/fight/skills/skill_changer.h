#pragma once
#include <map>
#include <string>

#include "data/skills/skill_data.h"
#include "player/characters/skill_tree.h"

namespace GameLogic {
// The changed values of one component of a skill.
struct SkillChange {
  data::SkillChangeData ChangeData;
  // The part of a SkillState that makes this change; null if the skill tree makes it.
  const data::StateNodeData* StateNode = nullptr;
};

// Collects the changes to a skill, such as those that the player has unlocked in its skill tree.
class SkillChanger {
 public:
  SkillTree TreeProgress;

  // Replaces all changes by those that are unlocked in this skill tree.
  void Initialise(const std::vector<data::SkillTreeNodeData>& tree);
  // Adds changes by the skill tree. They replace earlier values of the same fields.
  void AddChange(const data::SkillTreeNodeLevelData&);
  // Adds changes that apply only during a state of the skill, such as 8 seconds of rage. Skips parts of the
  // skill that already have a change.
  void AddNode(const data::StateNodeData&);

  // Returns the changes to this component of the skill; null if there are none.
  const SkillChange* GetSkillComponentChange(std::string_view componentId) const;
  const std::map<std::string, SkillChange, std::less<>>& componentChanges() const { return m_concernedNodes; }

 private:
  // The changes to parts of the skill, by the id of the changed part.
  std::map<std::string, SkillChange, std::less<>> m_concernedNodes;
};
}  // namespace GameLogic
