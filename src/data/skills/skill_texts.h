#pragma once
#include "data/skills/skill_data.h"

namespace data {
// A number in a skill's description.
struct SkillTextNumbers {
  double base = 0;  // value without the skill tree; 0 if that part of the skill is switched off
  // The number in the description at each level of the skill tree node that changes it.
  std::vector<double> levels;
};
SkillTextNumbers numbersOf(const SkillTextValue&, const SkillData&, const SkillTreeNodeData&,
                           const SkillEffectDatabase&);

// Returns the description of a perk, usually with its values at this level and the next one.
std::string describePerk(const SkillData&, int level, const SkillEffectDatabase&);
// Returns the description of a skill or a node of its skill tree, for a node also with the next level.
std::string describeSkill(const SkillTexts&, const SkillData&, const SkillTreeNodeData&, int level,
                          const SkillEffectDatabase&);

// Returns the first `float` member of the effect that is not 0; 0 if there is none.
double firstNonZeroValue(const SkillEffectData&);
}  // namespace data
