#pragma once
#include "data/enums/rewards.h"
#include "data/tables/how_many.h"
#include "data/tables/ids.h"
#include "data/tables/typed_database.h"
#include "engine/fields/demands.h"

namespace data {
// A reward. If it names no monster for its materials, the code that grants the reward chooses one.
struct RewardsData {
  static constexpr std::string_view table = RewardId::referencedKind();
  FreeText m_id;
  int m_currencyPremium = 0;               // gems
  int m_currencySquadStats = 0;            // coins, with which the player raises squad stats
  int m_currencySquadStatsEnemyCount = 0;  // adds the coins that this number of defenders would drop
  int m_currencySquadPerks = 0;            // energy, with which the player buys squad perks
  int m_currencyPrestige = 0;              // tokens, with which the player buys boosts
  int m_potionFrenzy = 0;
  int m_potionRevive = 0;
  int m_potionXp = 0;
  int m_playerXp = 0;
  MonsterId m_monsterId;
  // `None`: the player gets `m_monsterId` itself, not materials for it.
  EvoMaterialType m_monsterMaterialType{};
  int m_monsterMaterialCount = 0;
  PetId m_petId;
  EvoMaterialType m_petMaterialType{};
  int m_petMaterialCount = 0;
  int m_common_buff_count = 0;
  int m_epic_buff_count = 0;
  // Id of a pack of gems in the shop. The gems of this reward look and sound like that pack.
  FreeText m_premiumPackId;
  WORDS(m_id)
  FIELDS(m_id, m_currencyPremium, m_currencySquadStats, m_currencySquadStatsEnemyCount, m_currencySquadPerks,
         m_currencyPrestige, m_potionFrenzy, m_potionRevive, m_potionXp, m_playerXp, m_monsterId,
         m_monsterMaterialType, m_monsterMaterialCount, m_petId, m_petMaterialType, m_petMaterialCount,
         m_common_buff_count, m_epic_buff_count, m_premiumPackId)
};
using RewardsDatabase = TypedDatabase<RewardsData>;

// A present at a district of the campaign. A player gets it only once.
struct OneOffRewardData {
  static constexpr std::string_view table = "Data/DatabaseObjects/OneOffRewardDatabase";
  FreeText m_id;
  // Distance from the previous present, in districts. For the first present: its district, counted from 1.
  SmallCount m_numDistricts;
  Required<RewardId> m_rewardId;
  WORDS(m_id)
  FIELDS(m_id, m_numDistricts, m_rewardId)
};
class OneOffRewardDatabase : public TypedDatabase<OneOffRewardData> {
 public:
  using TypedDatabase::TypedDatabase;
  // Returns the one-off reward of this district; null if there is none. The first district is 1.
  const OneOffRewardData* OneOffRewardFromDistrict(int district) const;
  // Returns the index of the present in this table; -1 if it is missing. Only tests use it.
  int IndexFromOneOffReward(const OneOffRewardData&) const;
};
}  // namespace data
