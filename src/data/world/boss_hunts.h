#pragma once
#include "data/economy/prestige.h"
#include "data/skills/skill_tables.h"
#include "data/tables/how_many.h"
#include "engine/fields/demands.h"

namespace data {
// An event in which players hunt bosses together. The row's id is also the event's name.
struct BossHuntDetailsData {
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHuntDetailsDatabase";
  FreeText m_id;
  // What the favoured family gains
  float m_categoryBonusAmountAttackDamage = 0;
  float m_categoryBonusAmountSkillDamage = 0;
  float m_categoryBonusAmountMaxHealth = 0;
  std::vector<RowOf<EventRuleEffectData>> m_modifierIds;  // the rules that hold in it
  WORDS(m_id)
  FIELDS(m_id, m_categoryBonusAmountAttackDamage, m_categoryBonusAmountSkillDamage,
         m_categoryBonusAmountMaxHealth, m_modifierIds)
};
using BossHuntDetailsDatabase = TypedDatabase<BossHuntDetailsData>;

// A milestone of a hunt, open from a player's level on. The event says which entry holds in all of them: how
// many bosses lead there, and what that earns.
struct BossHuntMilestonesData {
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHuntMilestonesDatabase";
  struct MilestoneData {
    int m_targetKills = 0;
    Required<RewardId> m_rewardId;
    WORDS(m_targetKills, m_rewardId)
    FIELDS(m_targetKills, m_rewardId)
  };
  FreeText m_id;
  int m_requiredPlayerLevel = 0;
  Required<std::vector<MilestoneData>> m_milestones;
  bool m_isUsed = true;
  WORDS(m_id)
  LINES(m_milestones)
  FIELDS(m_id, m_requiredPlayerLevel, m_milestones, m_isUsed)
};
using BossHuntMilestonesDatabase = TypedDatabase<BossHuntMilestonesData>;

// What the buffs that milestones grant are worth at a milestone level.
struct BossHuntBuffValuesData {
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHuntBuffValuesDatabase";
  FreeText m_id;  // the level
  BuffValues m_standard, m_epic;
  WORDS(m_id)
  FIELDS(m_id, m_standard, m_epic)
};
class BossHuntBuffValuesDatabase : public TypedDatabase<BossHuntBuffValuesData> {
 public:
  using TypedDatabase::TypedDatabase;
  float GetBuffValue(std::string_view buffId, BuffRarity, int milestoneLevel) const;  // 0 for what is unknown
};

// How many buffs the server's vendor and summoning machine hold, and what they cost.
struct BossHuntBuffGachaPoolData {
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHuntBuffGachaPoolDatabase";
  struct PoolQuantitiesData {
    SmallCount m_common, m_epic;
    WORDS(m_common, m_epic)
    FIELDS(m_common, m_epic)
  };
  FreeText m_id;
  std::vector<PoolQuantitiesData> m_gacha, m_vendor;
  Required<CostId> m_commonBuffCost, m_epicBuffCost;
  WORDS(m_id)
  FIELDS(m_id, m_gacha, m_vendor, m_commonBuffCost, m_epicBuffCost)
};
using BossHuntBuffGachaPoolDatabase = TypedDatabase<BossHuntBuffGachaPoolData>;
}  // namespace data
