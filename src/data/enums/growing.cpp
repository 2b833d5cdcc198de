/*
 * Builds the tables of names for the enumerations that growing.h declares. Each overload ignores
 * its argument's value and uses just its type to choose the table. The table is made from the
 * member list that GROWING_ENUM stored as text, so new members need no change here.
 */
#include "data/enums/growing.h"

#include "data/enums/chest_type.h"
#include "data/enums/effect_type.h"
#include "data/enums/perk_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "data/enums/skill_type.h"

namespace data {
const EnumNames& namesOf(ChestType) {
  // Built on the first call and then kept, so the returned reference stays valid.
  static const auto names = enumNames(membersOfChestType);
  return names;
}
const EnumNames& namesOf(EffectType) {
  static const auto names = enumNames(membersOfEffectType);
  return names;
}
const EnumNames& namesOf(PotionType) {
  static const auto names = enumNames(membersOfPotionType);
  return names;
}
const EnumNames& namesOf(PerkType) {
  static const auto names = enumNames(membersOfPerkType);
  return names;
}
const EnumNames& namesOf(ResourceType) {
  static const auto names = enumNames(membersOfResourceType);
  return names;
}
const EnumNames& namesOf(RewardSourceType) {
  static const auto names = enumNames(membersOfRewardSourceType);
  return names;
}
const EnumNames& namesOf(SkillType) {
  static const auto names = enumNames(membersOfSkillType);
  return names;
}
}  // namespace data
