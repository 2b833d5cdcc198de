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

// Returns null if the character does not own this skill type.
SkillInstance* getSkillInstance(CharacterInstance&, data::SkillType);
const SkillInstance* getSkillInstance(const CharacterInstance&, data::SkillType);
bool isSkillActive(const CharacterInstance&, data::SkillType);
// Returns the index in ActiveSkillTypes; -1 if the character does not use this skill type now.
int getActiveSkillSlotIndex(const CharacterInstance&, data::SkillType);
const SkillInstance* getActiveSkillInstanceForGroup(const CharacterInstance&, int group);
std::vector<const SkillInstance*> getUnlockedSkillInstances(const CharacterInstance&, int group);

// Gives a monster the skill types that it begins with: one for each skill button.
void giveFirstSkills(CharacterInstance&);
}  // namespace GameLogic
