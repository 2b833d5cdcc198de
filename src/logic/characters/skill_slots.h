#pragma once
#include <vector>

#include "engine/scene/ref.h"

namespace data {
enum class SkillType : int;
}

namespace GameLogic {
class CharacterInstance;

// A skill that a character has.
class SkillInstance : public Referable {
 public:
  data::SkillType SkillType{};
  int Rank = 1;
  bool InspectedByPlayer = false;
};

SkillInstance* getSkillInstance(CharacterInstance&, data::SkillType);  // none if it does not have it
const SkillInstance* getSkillInstance(const CharacterInstance&, data::SkillType);
bool isSkillActive(const CharacterInstance&, data::SkillType);
int getActiveSkillSlotIndex(const CharacterInstance&, data::SkillType);  // -1 if it is on no button
const SkillInstance* getActiveSkillInstanceForGroup(const CharacterInstance&, int group);
std::vector<const SkillInstance*> getUnlockedSkillInstances(const CharacterInstance&, int group);

// The first of each group: what monsters begin with.
void giveFirstSkills(CharacterInstance&);
}  // namespace GameLogic
