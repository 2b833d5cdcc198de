#pragma once
#include "data/characters/monsters.h"
#include "data/tables/how_many.h"
#include "engine/fields/demands.h"

namespace data {
// Values of a boss: in CitiesData for the last boss of each city, in BossListData for all others. Each table
// has its own names for these columns.
struct IBossData {
  int m_bossLevel = 0;  // added to the level of the district: the sum is the boss's level
  int m_bossEvo = 1;
  float m_bossHealthMultiplier = 1;
  float m_bossDamageMultiplier = 1;
  // For each skill: the boss uses it only if no more than this share of its health is left. Empty: it uses
  // all skills from the start. Only the last boss of a city has values here.
  std::vector<float> m_bossSkillTriggerHpPercentage;
  // Factors for the cooldowns of the boss's skills, one for each skill. Only the last boss of a city has any.
  std::vector<float> m_bossSkillCooldownOverride;
  Required<RewardId> m_bossRewardId;
};

// A city. The fields of IBossData are for its last boss, the monster that holds the city.
struct CitiesData : IBossData {
  static constexpr std::string_view table = "Data/DatabaseObjects/CitiesDatabase";
  FreeText m_id;
  SmallCount m_numDistricts = 1;  // despite its name, the number of bosses in the city
  TextKey m_cityName;
  // Monster families. In the story, the first one is stronger in this city; a hunt can choose another one.
  std::vector<RowOf<MonsterCategoryData>> m_monsterCategories;
  float m_monsterCategoryBonusValue = 1;
  // In the story, the city's last boss is the first of these monsters. A hunt can have another last boss.
  Required<std::vector<Required<MonsterId>>> m_monsterIds;
  bool m_overrideWithEventMonster = false;
  bool m_loop = false;

  // Returns the id of the monster family at this index; empty if there is none. If the city has only one
  // family, returns that one for any index.
  std::string_view MonsterCategoryBonusId(int categoryIndex) const;
  // Returns the id at this index in m_monsterIds, the monsters that can be the city's last boss. If there is
  // only one, the index is ignored.
  std::string_view BossMonster(int monsterIndex) const;
  WORDS(m_id)
  template <class Walk>
  void fields(const Walk& see) {
    see("m_id", m_id);
    see("m_numDistricts", m_numDistricts);
    see("m_monsterCategoryBonus", m_monsterCategories);
    see("m_monsterCategoryBonusValue", m_monsterCategoryBonusValue);
    see("m_bossMonster", m_monsterIds);
    see("m_bossMonsterEvo", m_bossEvo);
    see("m_bossMonsterLevel", m_bossLevel);
    see("m_bossMonsterHealthMultiplier", m_bossHealthMultiplier);
    see("m_bossMonsterDamageMultiplier", m_bossDamageMultiplier);
    see("m_bossSkillTriggerHpPercentage", m_bossSkillTriggerHpPercentage);
    see("m_bossSkillCooldownOverride", m_bossSkillCooldownOverride);
    see("m_bossMonsterRewardId", m_bossRewardId);
    see("m_loop", m_loop);
    see("m_cityName", m_cityName);
  }
};

// A city of a boss hunt.
struct BossHuntCitiesData : CitiesData {
  static constexpr std::string_view table = "Data/DatabaseObjects/BossHuntCitiesDatabase";
  template <class Walk>
  void fields(const Walk& see) {
    see("m_id", m_id);
    see("m_numDistricts", m_numDistricts);
    see("m_monsterCategories", m_monsterCategories);
    see("m_monsterCategoryBonusValue", m_monsterCategoryBonusValue);
    see("m_overrideWithEventMonster", m_overrideWithEventMonster);
    see("m_monsterIds", m_monsterIds);
    see("m_bossMonsterEvo", m_bossEvo);
    see("m_bossMonsterLevel", m_bossLevel);
    see("m_bossHealthMultiplier", m_bossHealthMultiplier);
    see("m_bossDamageMultiplier", m_bossDamageMultiplier);
    see("m_bossMonsterRewardId", m_bossRewardId);
    see("m_bossSkillTriggerHpPercentage", m_bossSkillTriggerHpPercentage);
    see("m_bossSkillCooldownOverride", m_bossSkillCooldownOverride);
    see("m_loop", m_loop);
    see("m_cityName", m_cityName);
  }
};

// The cities in the order of the campaign. Those with m_loop come last, and repeat for ever.
class CitiesDatabase : public TypedDatabase<CitiesData> {
 public:
  CitiesDatabase() = default;
  explicit CitiesDatabase(std::vector<CitiesData>);

  // Returns the city of a player who has defeated this many bosses; null if no city is left.
  const CitiesData* GetCitiesDataForBossKills(int bossKills) const;
  // Returns how many cities are complete after this many defeated bosses; -1 after the last city, if no city
  // repeats.
  int GetCitiesCompleted(int bossKills) const;
  bool IsCityBossDistrict(int bossKills) const;  // whether the next boss is the last one of its city

  // Returns the index of this city in the list; -1 if the list does not have its id. Nothing uses this
  // function yet.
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
  using RowType = BossHuntCitiesData;
  static constexpr std::string_view table = RowType::table;
  BossHuntCitiesDatabase() = default;
  explicit BossHuntCitiesDatabase(const std::vector<RowType>& rows)
      : CitiesDatabase(std::vector<CitiesData>(rows.begin(), rows.end())) {}
};
}  // namespace data
