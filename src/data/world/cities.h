#pragma once
#include "data/characters/monsters.h"
#include "data/tables/how_many.h"
#include "engine/fields/demands.h"

namespace data {
// What makes a boss more than his table says: a city's last boss has it from his city, the others from the
// boss list.
struct BossData {
  int m_bossLevel = 0;  // added to the district's
  int m_bossEvo = 1;
  float m_bossHealthMultiplier = 1;
  float m_bossDamageMultiplier = 1;
  std::vector<float> m_bossSkillTriggerHpPercentage;  // at which shares of his health he uses skills
  std::vector<float> m_bossSkillCooldownOverride;     // factors, by skill
  Required<RewardId> m_bossRewardId;
  FIELDS(m_bossLevel, m_bossEvo, m_bossHealthMultiplier, m_bossDamageMultiplier,
         m_bossSkillTriggerHpPercentage, m_bossSkillCooldownOverride, m_bossRewardId)
};

// A city lasts for a number of bosses. The last of them is a monster that holds it.
struct CitiesData : BossData {
  static constexpr std::string_view table = "Data/DatabaseObjects/CitiesDatabase";
  FreeText m_id;
  SmallCount m_numDistricts = 1;  // those with a boss
  TextKey m_cityName;
  std::vector<RowOf<MonsterCategoryData>> m_monsterCategories;  // in a hunt the event chooses one of them
  float m_monsterCategoryBonusValue = 1;
  Required<std::vector<Required<MonsterId>>> m_monsterIds;  // likewise
  bool m_overrideWithEventMonster = false;
  bool m_loop = false;

  // A city that names only one has that one in every event. Empty for an event that asks for more than there
  // are.
  std::string_view MonsterCategoryBonusId(int categoryIndex) const;
  std::string_view BossMonster(int monsterIndex) const;
  WORDS(m_id)
  FIELDS_OF(BossData, m_id, m_numDistricts, m_cityName, m_monsterCategories, m_monsterCategoryBonusValue,
            m_monsterIds, m_overrideWithEventMonster, m_loop)
};

// The way through the cities, by the number of bosses defeated. Those that loop stand at the end and come
// again and again.
class CitiesDatabase : public TypedDatabase<CitiesData> {
 public:
  CitiesDatabase() = default;
  explicit CitiesDatabase(std::vector<CitiesData>);

  const CitiesData* GetCitiesDataForBossKills(int bossKills) const;  // none behind the last city
  int GetCitiesCompleted(int bossKills) const;   // repeated ones count; -1 behind the last
  bool IsCityBossDistrict(int bossKills) const;  // whether the next boss holds the city

  int GetIndexOfCity(const CitiesData&) const;   // -1 if no city here has its id
  int LoopIndex() const { return m_loopIndex; }  // -1 if none loops
  int TotalBossKillsInLoop() const { return m_loopBossKills; }
  int TotalBossKillsNotInLoop() const { return m_nonLoopBossKills; }

 private:
  struct Place {
    int city = -1, completed = -1, bossesLeft = 0;
  };
  Place placeOf(int bossKills) const;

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
