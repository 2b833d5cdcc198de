#pragma once
#include <vector>

#include "data/enums/dungeon.h"
#include "data/enums/rewards.h"

// Rules that change a whole run, and sets of such rules. Nothing chooses a set yet, so no rule is active.
namespace App::ConfigDungeonModifiers {
using namespace data;

struct DungeonModifier {
  static constexpr std::string_view table = "Data/Config/DungeonModifiers";
  DungeonModifierType m_id{};
  TextKey Description;

  // How strongly the rule acts. The top of content/Data/Config/DungeonModifiers.txt explains the number for
  // each rule.
  float Modifier = 0;
  float BuffDurationSeconds = 0;
  Sprite BuffSprite;
  // For rules that need low health: they hold while at most this share of the monster's health is left.
  float Threshold = 0;
  float BossChance = 0, MinionChance = 0, BossBuffDurationSeconds = 0, MinionBuffDurationSeconds = 0;

  FreeText Parameter_String;      // for rules that give the player an item: the item's id
  ItemType Parameter_ItemType{};  // type of the items that the rule is about; nothing reads it yet
  int Parameter_Int = 0;  // for rules that give the player an item: the item's level; nothing reads it yet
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
// Returns the set of rules with this name, "Ruleset003", or this number, "3". Null if there is none.
const DungeonRuleset* GetRulesetForId(std::string_view);
// Returns the id of the item that the player gets with this set of rules; empty: none. Only tests use it.
std::string_view GetItemForRulesetId(std::string_view);
}  // namespace App::ConfigDungeonModifiers
