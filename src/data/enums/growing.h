#pragma once
#include "engine/fields/fields.h"

// Declares an enumeration that often gets new members. Headers that only store such a value include this
// header and not the one with the members. So a new member rebuilds only files that use members by name.
#define GROWING_ENUM(Name, ...)          \
  enum class Name : int { __VA_ARGS__ }; \
  inline constexpr std::string_view membersOf##Name = #__VA_ARGS__;

namespace data {
enum class ChestType : int;
enum class EffectType : int;
enum class PerkType : int;
enum class PotionType : int;
enum class ResourceType : int;
enum class RewardSourceType : int;
enum class SkillType : int;

const EnumNames& namesOf(ChestType);
const EnumNames& namesOf(EffectType);
const EnumNames& namesOf(PerkType);
const EnumNames& namesOf(PotionType);
const EnumNames& namesOf(ResourceType);
const EnumNames& namesOf(RewardSourceType);
const EnumNames& namesOf(SkillType);
}  // namespace data
