#pragma once
#include "data/characters/evolution.h"
#include "data/characters/stats.h"
#include "data/enums/rewards.h"
#include "data/tables/ids.h"
#include "data/tables/typed_database.h"
#include "engine/fields/demands.h"

namespace data {
// A family of monsters. Each monster of the family in the squad raises the stats of the whole squad: a bonus
// of 0.2 means 20 %.
struct MonsterCategoryData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MonsterCategoryDatabase";
  FreeText m_id;
  float m_attackBonus = 0;
  float m_skillBonus = 0;
  float m_armourBonus = 0;  // despite its name, raises the health
  WORDS(m_id)
  FIELDS(m_id, m_attackBonus, m_skillBonus, m_armourBonus)
};
using MonsterCategoryDatabase = TypedDatabase<MonsterCategoryData>;

// Says which columns of MonsterLevelData a monster uses: those that end with Type0, Type1 or Type2.
ENUM(MonsterStatsType, Type0, Type1, Type2)

struct MonsterData : IStatData {
  static constexpr std::string_view table = MonsterId::referencedKind();
  FreeText m_id;  // its template, skills and images have the same id
  Required<RowOf<MonsterCategoryData>> m_category;
  MonsterStatsType m_levelingStatsType{};
  bool m_canBeOwned = true;
  bool m_eventExclusive = false;
  bool m_isUsed = true;
  // Throws if m_maxHealth is 0, or if the game lacks something for this monster, such as its template.
  void checkContent() const;
  WORDS(m_id)
  FIELDS(m_id, m_category, m_levelingStatsType, m_attackDamage, m_attackSpeed, m_splashDamage,
         m_splashDamageRadius, m_splashDamageBuildingRadius, m_critChance, m_critDamage, m_skillDamage,
         m_skillArmour, m_maxHealth, m_movementSpeed, m_agro, m_stepDamage, m_footstepRadius,
         m_softCurrencyForDestroying, m_experience, m_dodgeChance, m_canBeOwned, m_eventExclusive, m_isUsed)
};
using MonsterDatabase = TypedDatabase<MonsterData>;

// What a monster gains up to a level, as fractions: 0.5 adds half. Each monster uses only the stats whose
// names end with its MonsterStatsType, such as Type1.
struct MonsterLevelData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MonsterLevelDatabase";
  FreeText m_id;
  CostId m_costId;  // price of this level in experience potions
  float m_attackDamageType0 = 0, m_skillDamageType0 = 0, m_skillArmourType0 = 0, m_maxHealthType0 = 0;
  float m_attackDamageType1 = 0, m_skillDamageType1 = 0, m_skillArmourType1 = 0, m_maxHealthType1 = 0;
  float m_attackDamageType2 = 0, m_skillDamageType2 = 0, m_skillArmourType2 = 0, m_maxHealthType2 = 0;
  bool m_isUsed = true;  // if false, monsters can reach neither this level nor any later one

  // Returns how much all levels up to this one raise the stat: 0.5 is 50 % more.
  float GetLevelBonus(BaseStat, MonsterStatsType) const;
  WORDS(m_id)
  FIELDS(m_id, m_costId, m_attackDamageType0, m_skillDamageType0, m_skillArmourType0, m_maxHealthType0,
         m_attackDamageType1, m_skillDamageType1, m_skillArmourType1, m_maxHealthType1, m_attackDamageType2,
         m_skillDamageType2, m_skillArmourType2, m_maxHealthType2, m_isUsed)
};
class MonsterLevelDatabase : public TypedDatabase<MonsterLevelData> {
 public:
  MonsterLevelDatabase() = default;
  explicit MonsterLevelDatabase(std::vector<MonsterLevelData>);

  int Levels() const { return m_levels; }
  // Returns the row of this level, or of the nearest level that the table has. Levels are counted from 0.
  const MonsterLevelData& GetMonsterLevelData(int level) const;

 private:
  int m_levels = 0;
};

struct MonsterEvoData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MonsterEvoDatabase";
  FreeText m_id;
  int m_monsterEvoEnhancementTier = 1;
  CostId m_costId;      // price for reaching this step of evolution, in materials
  RewardId m_rewardId;  // reward that the server gives when a monster reaches this step of evolution
  float m_attackDamageIncrease = 0;
  float m_splashDamageRadiusIncrease = 0;
  float m_splashDamageBuildingRadiusIncrease = 0;
  float m_skillDamageIncrease = 0;
  float m_armourIncrease = 0;
  float m_maxHealthIncrease = 0;
  float m_movementSpeedIncrease = 0;
  float m_softCurrencyIncrease = 0;
  float m_experienceIncrease = 0;
  float m_footstepRadiusIncrease = 0;
  float m_dodgeChanceMultiplier = 0;     // 0.5 makes the dodge chance 1.5 times as high
  float m_buildingDamageMultiplier = 1;  // factor for the damage to buildings
  float m_footstepDamageMultiplier = 1;

  int EvoTier() const { return m_monsterEvoEnhancementTier; }
  // Returns how much evolving up to this step raises the stat: 0.2 is 20 % more. For FootstepDamage, 1.2 is
  // 20 % more.
  float GetEvoBonus(BaseStat) const;
  WORDS(m_id)
  FIELDS(m_id, m_monsterEvoEnhancementTier, m_costId, m_rewardId, m_attackDamageIncrease,
         m_splashDamageRadiusIncrease, m_splashDamageBuildingRadiusIncrease, m_skillDamageIncrease,
         m_armourIncrease, m_maxHealthIncrease, m_movementSpeedIncrease, m_softCurrencyIncrease,
         m_experienceIncrease, m_footstepRadiusIncrease, m_dodgeChanceMultiplier, m_buildingDamageMultiplier,
         m_footstepDamageMultiplier)
};
class MonsterEvoDatabase : public EvoDatabase<MonsterEvoData> {
 public:
  using EvoDatabase::EvoDatabase;
  // Returns how far a tier is on the way from the first (0) to the highest (1).
  float GetNormalisedEvo(int evoTier) const;
  // Returns the row of a step; the first step is 1. Numbers outside the table return its first or last row.
  const MonsterEvoData& step(int enhancementLevel) const;
};

// Returns a monster's stat with its evolution and level. `bonusOfBoosts` is what the player's boosts add: 0.2
// is 20 %.
double monsterStat(const MonsterData&, BaseStat, const MonsterEvoData&, const MonsterLevelData&,
                   double bonusOfBoosts);
}  // namespace data
