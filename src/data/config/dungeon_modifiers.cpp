#include "data/config/dungeon_modifiers.h"

#include "data/tables/find.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/fields/numbers.h"

namespace App::ConfigDungeonModifiers {
namespace {
const bool registeredAtStart = registerTableToCheck<DungeonModifier>(DungeonModifier::table) &&
                               registerTableToCheck<DungeonRuleset>(DungeonRuleset::table);
}

const DungeonModifier& MODIFIERS(DungeonModifierType type) {
  static const auto modifiers = resources().table<DungeonModifier>(DungeonModifier::table);
  return modifiers.at(size_t(type) - 1);
}

const DungeonRuleset* GetRulesetForId(std::string_view id) {
  static const auto rulesets = resources().table<DungeonRuleset>(DungeonRuleset::table);
  int number = 0;
  if (!parseNumber(id, number)) number = enumValue(namesOf(DungeonRulesetType{}), id).value_or(0);
  return findBy(rulesets, &DungeonRuleset::m_id, DungeonRulesetType(number));
}

std::string_view GetItemForRulesetId(std::string_view id) {
  const DungeonRuleset* ruleset = GetRulesetForId(id);
  if (!ruleset) return {};
  std::string_view item;
  for (const DungeonModifierType modifier : ruleset->DungeonModifiers) {
    if (IsItemModifier(modifier)) item = MODIFIERS(modifier).Parameter_String;
  }
  return item;
}
}  // namespace App::ConfigDungeonModifiers
