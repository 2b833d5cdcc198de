#pragma once
#include <vector>

#include "engine/scene/ref.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
class CharacterInstance;

// A skill type that a character owns, and its rank.
class SkillInstance : public Referable {
 public:
  data::SkillType SkillType{};
  int Rank = 1;
  bool InspectedByPlayer = false;
};

// Returns null if the character does not own the skill.
SkillInstance* getSkillInstance(CharacterInstance&, data::SkillType);
const SkillInstance* getSkillInstance(const CharacterInstance&, data::SkillType);
bool isSkillActive(const CharacterInstance&, data::SkillType);
int getActiveSkillSlotIndex(const CharacterInstance&, data::SkillType);  // -1 if the skill is not active
const SkillInstance* getActiveSkillInstanceForGroup(const CharacterInstance&, int group);
std::vector<const SkillInstance*> getUnlockedSkillInstances(const CharacterInstance&, int group);

// Gives a monster the skills that it begins with: the first one of each group.
void giveFirstSkills(CharacterInstance&);
}  // namespace GameLogic
