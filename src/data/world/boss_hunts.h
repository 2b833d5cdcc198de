#pragma once
#include "data/economy/prestige.h"
#include "data/skills/skill_tables.h"
#include "data/tables/how_many.h"
#include "engine/fields/demands.h"

namespace data {
// A boss hunt: an event for all players. Its id is also the name of the event.
struct BossHuntDetailsData {
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHuntDetailsDatabase";
  FreeText m_id;
  // The whole squad gets this bonus for each of its monsters from the family that the hunt favours. 0.5 means
  // 50 %.
  float m_categoryBonusAmountAttackDamage = 0;
  float m_categoryBonusAmountSkillDamage = 0;
  float m_categoryBonusAmountMaxHealth = 0;
  std::vector<RowOf<EventRuleEffectData>> m_modifierIds;  // rules that this hunt adds to the fight
  WORDS(m_id)
  FIELDS(m_id, m_categoryBonusAmountAttackDamage, m_categoryBonusAmountSkillDamage,
         m_categoryBonusAmountMaxHealth, m_modifierIds)
};
using BossHuntDetailsDatabase = TypedDatabase<BossHuntDetailsData>;

// A milestone of boss hunts, in several variants. Each has a number of bosses to defeat and a reward.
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
  // The variants of this milestone. HuntCalendarData::m_milestoneVariant says which one a hunt uses.
  Required<std::vector<MilestoneData>> m_milestones;
  bool m_isUsed = true;
  WORDS(m_id)
  LINES(m_milestones)
  FIELDS(m_id, m_requiredPlayerLevel, m_milestones, m_isUsed)
};
using BossHuntMilestonesDatabase = TypedDatabase<BossHuntMilestonesData>;

// How strong the buffs are that a player gets at one milestone of a hunt.
struct BossHuntBuffValuesData {
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHuntBuffValuesDatabase";
  FreeText m_id;  // the number of the milestone as a text, from "1" on
  BuffValuesData m_standard, m_epic;
  WORDS(m_id)
  FIELDS(m_id, m_standard, m_epic)
};
class BossHuntBuffValuesDatabase : public TypedDatabase<BossHuntBuffValuesData> {
 public:
  using TypedDatabase::TypedDatabase;
  // Returns the value of a buff, as a fraction; 0 if the buff or the milestone is unknown. The first
  // milestone is 1.
  float GetBuffValue(std::string_view buffId, BuffRarity, int milestoneLevel) const;
};

// The packs of buffs that the player can buy in a boss hunt, and the prices of a common and of an epic buff.
struct BossHuntBuffGachaPoolData {
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHuntBuffGachaPoolDatabase";
  struct PoolQuantitiesData {
    SmallCount m_common, m_epic;
    WORDS(m_common, m_epic)
    FIELDS(m_common, m_epic)
  };
  FreeText m_id;
  // Nothing uses m_gacha yet.
  std::vector<PoolQuantitiesData> m_gacha, m_vendor;
  Required<CostId> m_commonBuffCost, m_epicBuffCost;
  WORDS(m_id)
  FIELDS(m_id, m_gacha, m_vendor, m_commonBuffCost, m_epicBuffCost)
};
using BossHuntBuffGachaPoolDatabase = TypedDatabase<BossHuntBuffGachaPoolData>;
}  // namespace data
