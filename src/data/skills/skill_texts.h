#pragma once
#include "data/skills/skill_data.h"

namespace data {
// The numbers that stand in a description: what a component of the skill has, 0 while it is off, and what
// each level of a node makes of it, as far as it changes it.
struct SkillTextNumbers {
  double base = 0;
  std::vector<double> levels;
};
SkillTextNumbers numbersOf(const SkillTextValue&, const SkillData&, const SkillTreeNodeData&,
                           const SkillEffectDatabase&);

// What a perk does, with its numbers: of all levels, that of this one in green.
std::string describePerk(const SkillData&, int level, const SkillEffectDatabase&);
// The same for a skill itself, or for a node of its tree.
std::string describe(const SkillTexts&, const SkillData&, const SkillTreeNodeData&, int level,
                     const SkillEffectDatabase&);

// The first thing that an effect changes; 0 if it changes nothing.
double firstValue(const SkillEffectData&);
}  // namespace data
