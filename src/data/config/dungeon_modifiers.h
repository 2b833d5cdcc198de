#pragma once
#include <vector>

#include "data/enums/dungeon.h"
#include "data/enums/rewards.h"

// Rules that change a whole run, and sets of them. Nothing chooses a set yet, so that all rules are off.
namespace App::ConfigDungeonModifiers {
using namespace data;

struct DungeonModifier {
  static constexpr std::string_view table = "Data/Config/DungeonModifiers";
  DungeonModifierType m_id{};
  TextKey Description;

  // By how much it changes what its name says, and the buff that it gives or the condition that it puts on
  // the monster
  float Modifier = 0;
  float BuffDurationSeconds = 0;
  Sprite BuffSprite;
  float Threshold = 0;  // the share of health from which it works
  float BossChance = 0, MinionChance = 0, BossBuffDurationSeconds = 0, MinionBuffDurationSeconds = 0;

  // What the run begins with, or what does not drop in it
  FreeText Parameter_String;  // the item
  ItemType Parameter_ItemType{};
  int Parameter_Int = 0;  // its level
  WORDS(m_id)
  FIELDS(m_id, Description, Modifier, BuffDurationSeconds, BuffSprite, Threshold, BossChance, MinionChance,
         BossBuffDurationSeconds, MinionBuffDurationSeconds, Parameter_String, Parameter_ItemType,
         Parameter_Int)
};
const DungeonModifier& MODIFIERS(DungeonModifierType);
constexpr bool IsItemModifier(DungeonModifierType type) {
  return type >= DungeonModifierType::StartingItemLegionnaire &&
         type <= DungeonModifierType::StartingItemJoyfulCloak;
}

struct DungeonRuleset {
  static constexpr std::string_view table = "Data/Config/DungeonRulesets";
  DungeonRulesetType m_id{};
  std::vector<DungeonModifierType> DungeonModifiers;
  WORDS(m_id, DungeonModifiers)
  FIELDS(m_id, DungeonModifiers)
};
// By name, "Ruleset003", or number, "3". None if there is no such set.
const DungeonRuleset* GetRulesetForId(std::string_view);
std::string_view GetItemForRulesetId(std::string_view);  // the item that a run with it begins with, or empty
}  // namespace App::ConfigDungeonModifiers
