#pragma once
#include "data/enums/rewards.h"
#include "data/tables/how_many.h"
#include "data/tables/ids.h"
#include "data/tables/typed_database.h"
#include "engine/fields/demands.h"

namespace data {
struct RewardsData {
  static constexpr std::string_view table = RewardId::kindOfName();
  FreeText m_id;
  int m_currencyPremium = 0;               // gems
  int m_currencySquadStats = 0;            // coins, with which the player raises squad stats
  int m_currencySquadStatsEnemyCount = 0;  // gives as many coins as this number of defenders drops
  int m_currencySquadPerks = 0;            // energy, with which the player buys squad perks
  int m_currencyPrestige = 0;              // tokens, with which the player buys boosts
  int m_potionFrenzy = 0;
  int m_potionRevive = 0;
  int m_potionXp = 0;
  int m_playerXp = 0;
  MonsterId m_monsterId;  // if empty, the code that grants materials chooses a monster
  // `None`: the player gets the monster itself, not materials for it.
  EvoMaterialType m_monsterMaterialType{};
  int m_monsterMaterialCount = 0;
  PetId m_petId;
  EvoMaterialType m_petMaterialType{};
  int m_petMaterialCount = 0;
  int m_common_buff_count = 0;
  int m_epic_buff_count = 0;
  // The gems of this reward look and sound like this pack of gems in the shop.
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
  SmallCount m_numDistricts;  // number of districts since the previous present
  Required<RewardId> m_rewardId;
  WORDS(m_id)
  FIELDS(m_id, m_numDistricts, m_rewardId)
};
class OneOffRewardDatabase : public TypedDatabase<OneOffRewardData> {
 public:
  using TypedDatabase::TypedDatabase;
  // Returns the present of this district, counted from 1; null if there is none.
  const OneOffRewardData* OneOffRewardFromDistrict(int district) const;
  // Returns the index of the present in this table; -1 if it is missing.
  int IndexFromOneOffReward(const OneOffRewardData&) const;  // only tests use it
};
}  // namespace data
