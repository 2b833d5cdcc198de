#pragma once
#include "data/skills/skill_data.h"

namespace data {
// A number in a skill's description: its value without the skill tree, and its values at the levels of one
// node of the skill tree.
struct SkillTextNumbers {
  // The number in a skill's description before any upgrade from the skill tree. 0 if it belongs to a part of
  // the skill that is disabled at first.
  double base = 0;
  // The number in the skill's description at each level of one node in the skill tree. Can be empty if the
  // node does not change the number.
  std::vector<double> levels;
};
SkillTextNumbers numbersOf(const SkillTextValue&, const SkillData&, const SkillTreeNodeData&,
                           const SkillEffectDatabase&);

// Returns the description of a perk. The value of this level stands out among those of all levels.
std::string describePerk(const SkillData&, int level, const SkillEffectDatabase&);
// Returns the description of a skill, or of a node in its skill tree.
std::string describeSkill(const SkillTexts& skillOrNode, const SkillData&, const SkillTreeNodeData&,
                          int level, const SkillEffectDatabase&);

// Returns the first `float` member of the effect that is not 0; 0 if there is none.
double firstNonZeroField(const SkillEffectData&);
}  // namespace data
