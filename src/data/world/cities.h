#pragma once
#include "data/characters/monsters.h"
#include "data/tables/how_many.h"
#include "engine/fields/demands.h"

namespace data {
// The strength, skills and reward of a boss.
struct BossData {
  int m_bossLevel = 0;  // added to the level of the district: the sum is the boss's level
  int m_bossEvo = 1;
  float m_bossHealthMultiplier = 1;
  float m_bossDamageMultiplier = 1;
  // For each skill, the share of health below which the boss uses it.
  std::vector<float> m_bossSkillTriggerHpPercentage;
  // For each skill, a factor for its cooldown; only the last boss of a city uses it.
  std::vector<float> m_bossSkillCooldownOverride;
  Required<RewardId> m_bossRewardId;
  FIELDS(m_bossLevel, m_bossEvo, m_bossHealthMultiplier, m_bossDamageMultiplier,
         m_bossSkillTriggerHpPercentage, m_bossSkillCooldownOverride, m_bossRewardId)
};

// A city, with the values of its last boss.
struct CitiesData : BossData {
  static constexpr std::string_view table = "Data/DatabaseObjects/CitiesDatabase";
  FreeText m_id;
  SmallCount m_numDistricts = 1;  // despite its name, the number of bosses in the city
  TextKey m_cityName;
  // Monster families that can get this city's bonus. The story uses the first, a hunt can choose another.
  std::vector<RowOf<MonsterCategoryData>> m_monsterCategories;
  float m_monsterCategoryBonusValue = 1;
  // Monsters that can be the city's last boss. The story uses the first, a hunt can choose another.
  Required<std::vector<Required<MonsterId>>> m_monsterIds;
  bool m_overrideWithEventMonster = false;
  bool m_loop = false;

  // Returns the monster family that `categoryIndex` chooses for the city's bonus, or an empty text.
  std::string_view MonsterCategoryBonusId(int categoryIndex) const;
  // Returns the monster that `monsterIndex` chooses as the city's last boss, or an empty text.
  std::string_view BossMonster(int monsterIndex) const;
  WORDS(m_id)
  FIELDS_OF(BossData, m_id, m_numDistricts, m_cityName, m_monsterCategories, m_monsterCategoryBonusValue,
            m_monsterIds, m_overrideWithEventMonster, m_loop)
};

// A campaign's cities in their order. Those with m_loop repeat for ever.
class CitiesDatabase : public TypedDatabase<CitiesData> {
 public:
  CitiesDatabase() = default;
  explicit CitiesDatabase(std::vector<CitiesData>);

  // Returns the city after this many defeated bosses; null after the last city.
  const CitiesData* GetCitiesDataForBossKills(int bossKills) const;
  // Returns the number of completed cities, or -1 once the last one is completed.
  int GetCitiesCompleted(int bossKills) const;
  bool IsCityBossDistrict(int bossKills) const;  // whether the next boss is the last one of its city

  // Returns the city's index, or -1. Nothing uses this function yet.
  int GetIndexOfCity(const CitiesData&) const;
  int LoopIndex() const { return m_loopIndex; }  // index of the first city that repeats; -1 if none does
  int TotalBossKillsInLoop() const { return m_loopBossKills; }
  int TotalBossKillsNotInLoop() const { return m_nonLoopBossKills; }

 private:
  struct Place {
    int city = -1, completed = -1, bossesLeft = 0;
  };
  Place cityAfterBossKills(int bossKills) const;

  int m_loopIndex = -1, m_loopBossKills = 0, m_nonLoopBossKills = 0;
};

struct Tutorial_CitiesDatabase : CitiesDatabase {
  using CitiesDatabase::CitiesDatabase;
  static constexpr std::string_view table = "Data/DatabaseObjects/Tutorial_CitiesDatabase";
};
struct BossHuntCitiesDatabase : CitiesDatabase {
  using CitiesDatabase::CitiesDatabase;
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHuntCitiesDatabase";
};
}  // namespace data
