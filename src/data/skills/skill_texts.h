#pragma once
#include "data/skills/skill_data.h"

namespace data {
// A number in a skill's description, without the skill tree and at each level of one of its nodes.
struct SkillTextNumbers {
  // The number without the skill tree; 0 if the part of the skill with this number is disabled.
  double base = 0;
  // The number at each level of a skill tree's node. Empty if the node changes only other parts of the skill.
  std::vector<double> levels;
};
SkillTextNumbers numbersOf(const SkillTextValue&, const SkillData&, const SkillTreeNodeData&,
                           const SkillEffectDatabase&);

// Returns a perk's description, with the numbers of this and the next level.
std::string describePerk(const SkillData&, int level, const SkillEffectDatabase&);
// Returns the description of a skill, or of a node in its skill tree.
std::string describeSkill(const SkillTexts&, const SkillData&, const SkillTreeNodeData&, int level,
                          const SkillEffectDatabase&);

// Returns the first `float` member of the effect that is not 0; 0 if there is none.
double firstNonZeroValue(const SkillEffectData&);
}  // namespace data
