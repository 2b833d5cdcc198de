#pragma once
#include "data/skills/skill_data.h"

namespace data {
// A number in a skill's description.
struct SkillTextNumbers {
  double base = 0;             // the number without the skill tree; 0 if its part of the skill is disabled
  std::vector<double> levels;  // the number at each level of a node; empty if the node does not change it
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
