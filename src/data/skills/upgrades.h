#pragma once
#include "data/enums/growing.h"
#include "data/tables/typed_database.h"
#include "engine/fields/fields.h"

namespace data {
// An upgrade that the player buys once, and that then gives a perk. The game does not sell any yet.
struct PricedPerk {
  FreeText m_id;
  double m_price = 0;
  PerkType m_perkType{};
  float m_perkModifier = 0;
  WORDS(m_id)
  FIELDS(m_id, m_price, m_perkType, m_perkModifier)
};
struct SkillUpgradeData : PricedPerk {
  static constexpr std::string_view table = "Data/DatabaseObjects/SkillUpgradeDatabase";
};
struct AugmentationData : PricedPerk {
  static constexpr std::string_view table = "Data/DatabaseObjects/AugmentationDatabase";
};
using SkillUpgradeDatabase = TypedDatabase<SkillUpgradeData>;
using AugmentationDatabase = TypedDatabase<AugmentationData>;
}  // namespace data
