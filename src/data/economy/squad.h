#pragma once
#include "data/enums/characters.h"
#include "data/enums/rewards.h"
#include "data/tables/ids.h"
#include "data/tables/stat_increase_data.h"
#include "data/tables/typed_database.h"
#include "engine/fields/demands.h"

namespace data {
// How the squad stats and their price grow with each level. A row applies from level m_threshold on.
struct SquadStatLevelData {
  static constexpr std::string_view table = "Data/DatabaseObjects/SquadStatLevelDatabase";
  int m_threshold = 0;
  float m_attackDamageIncrease = 0, m_attackDamageScale = 1;
  float m_skillDamageIncrease = 0, m_skillDamageScale = 1;
  float m_maxHealthIncrease = 0, m_maxHealthScale = 1;
  float m_costIncrease = 0, m_costScale = 1;
  float m_progressHelper = 0;

  std::string Id() const { return std::to_string(m_threshold); }
  int LevelThreshold() const { return m_threshold; }
  // For BaseStat::Cost, these two return the values for the price of a level.
  float GetIncrease(BaseStat) const;
  float GetScale(BaseStat) const;  // 0 for a stat that the squad does not have
  float GetProgressHelper(BaseStat) const { return m_progressHelper; }
  WORDS(m_threshold)
  FIELDS(m_threshold, m_attackDamageIncrease, m_attackDamageScale, m_skillDamageIncrease, m_skillDamageScale,
         m_maxHealthIncrease, m_maxHealthScale, m_costIncrease, m_costScale, m_progressHelper)
};
class SquadStatLevelDatabase : public TypedDatabase<SquadStatLevelData> {
 public:
  using TypedDatabase::TypedDatabase;
  double GetStatIncrease(BaseStat type, int level) const {
    return StatIncreaseDataHelper::CalculateProgressStatIncrease(Definitions(), type, level);
  }
};

// A squad perk. It can be bought when its squad stat has reached a certain level, and then be raised up to
// level 5.
struct SquadStatUpgradeData {
  static constexpr std::string_view table = "Data/DatabaseObjects/SquadStatUpgradeDatabase";
  PerkId m_id;
  SquadUpgradeStatType m_statType{};
  int m_unlockLevelStory = 0;
  Required<CostId> m_unlockCostId;
  // Prices of the perk's levels 2 to 6. Empty: the perk has no such level.
  CostId m_upgradeCostId1, m_upgradeCostId2, m_upgradeCostId3, m_upgradeCostId4, m_upgradeCostId5;
  bool m_isUsed = true;

  void checkContent() const;
  // Returns the id of this level's price; level 1 is the purchase. Empty if the perk has no such level.
  std::string_view costId(int perkLevel) const;
  WORDS(m_id)
  FIELDS(m_id, m_statType, m_unlockLevelStory, m_unlockCostId, m_upgradeCostId1, m_upgradeCostId2,
         m_upgradeCostId3, m_upgradeCostId4, m_upgradeCostId5, m_isUsed)
};
class SquadStatUpgradeDatabase : public TypedDatabase<SquadStatUpgradeData> {
 public:
  using TypedDatabase::TypedDatabase;
  std::vector<const SquadStatUpgradeData*> GetAllForStatType(SquadUpgradeStatType) const;
};

// A rank of the player, also called player level.
struct PlayerLevelData {
  static constexpr std::string_view table = "Data/DatabaseObjects/PlayerLevelDatabase";
  int m_playerLevel = 0;
  int m_xpRequired = 0;  // experience needed to reach the next rank
  RewardId m_rewardId;   // reward for reaching the next rank; empty: nothing
  bool m_isUsed = true;  // the first row where this is false ends the list of ranks

  std::string Id() const { return std::to_string(m_playerLevel); }
  WORDS(m_playerLevel)
  FIELDS(m_playerLevel, m_xpRequired, m_rewardId, m_isUsed)
};
class PlayerLevelDatabase : public TypedDatabase<PlayerLevelData> {
 public:
  PlayerLevelDatabase() = default;
  explicit PlayerLevelDatabase(std::vector<PlayerLevelData>);
  int Levels() const { return m_levels; }

 private:
  int m_levels = 0;
};
}  // namespace data
