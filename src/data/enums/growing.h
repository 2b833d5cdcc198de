#pragma once
#include "engine/fields/fields.h"

// Defines an enumeration that often gets new members. Also declare the enumeration in this file: files that
// need only the declaration are then not rebuilt for each new member.
#define GROWING_ENUM(Name, ...)          \
  enum class Name : int { __VA_ARGS__ }; \
  inline constexpr std::string_view membersOf##Name = #__VA_ARGS__;

namespace data {
// Files that include only growing.h are not rebuilt when one of these enumerations gets a new member.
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
