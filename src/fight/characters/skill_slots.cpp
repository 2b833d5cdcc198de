#include "fight/characters/skill_slots.h"

#include <algorithm>

#include "data/config/skills.h"
#include "data/enums/skill_type.h"
#include "fight/characters/character_instance.h"

namespace GameLogic {
using data::SkillType;

namespace {
int groupOf(SkillType type) { return App::ConfigSkills::SHARED_DATA(type).Group; }
}  // namespace

const SkillInstance* getSkillInstance(const CharacterInstance& character, SkillType type) {
  const auto found = std::ranges::find(character.SkillInstances, type, &SkillInstance::SkillType);
  return found == character.SkillInstances.end() ? nullptr : &*found;
}
SkillInstance* getSkillInstance(CharacterInstance& character, SkillType type) {
  return const_cast<SkillInstance*>(getSkillInstance(std::as_const(character), type));
}

int getActiveSkillSlotIndex(const CharacterInstance& character, SkillType type) {
  const auto& slots = character.ActiveSkillTypes;
  const auto found = std::ranges::find(slots, type);
  return found == slots.end() ? -1 : int(found - slots.begin());
}
bool isSkillActive(const CharacterInstance& character, SkillType type) {
  return getActiveSkillSlotIndex(character, type) >= 0;
}

const SkillInstance* getActiveSkillInstanceForGroup(const CharacterInstance& character, int group) {
  const auto& slots = character.ActiveSkillTypes;
  const auto found = std::ranges::find(slots, group, groupOf);
  return found == slots.end() ? nullptr : getSkillInstance(character, *found);
}

std::vector<const SkillInstance*> getUnlockedSkillInstances(const CharacterInstance& character, int group) {
  std::vector<const SkillInstance*> unlocked;
  for (auto& skill : character.SkillInstances) {
    if (groupOf(skill.SkillType) == group) unlocked.push_back(&skill);
  }
  return unlocked;
}

void giveFirstSkills(CharacterInstance& character) {
  character.ActiveSkillTypes = {SkillType::Whirlwind, SkillType::Leap, SkillType::Clone};
  character.SkillInstances.clear();
  for (const auto type : character.ActiveSkillTypes) {
    auto& skill = character.SkillInstances.emplace_back();
    skill.SkillType = type;
    skill.InspectedByPlayer = true;
  }
}
}  // namespace GameLogic
