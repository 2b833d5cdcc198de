#pragma once
#include "data/characters/projectiles.h"
#include "data/characters/stats.h"
#include "data/tables/growth.h"

namespace data {
// The city's defenders, and the bosses that are machines.
struct EnemyData : StatData {
  static constexpr std::string_view table = "Data/DatabaseObjects/EnemyDatabase";
  FreeText m_id;  // the template and the skills have the same
  RowOf<ProjectileData> m_projectileId;
  bool m_isUsed = true;

  EnemyData() { m_evoSize = 1; }
  bool isMelee() const { return m_attackRange == 0; }
  WORDS(m_id)
  FIELDS(m_id, m_evoSize, m_attackRange, m_projectileId, m_projectileAccuracy, m_attackDamage, m_attackSpeed,
         m_splashDamage, m_splashDamageRadius, m_splashDamageBuildingRadius, m_critChance, m_critDamage,
         m_skillDamage, m_skillArmour, m_maxHealth, m_movementSpeed, m_agro, m_stepDamage, m_footstepRadius,
         m_dodgeChance, m_isUsed)
};
using EnemyDatabase = TypedDatabase<EnemyData>;

// Who comes together, in the order in which they take their places.
struct EnemyGroupData {
  static constexpr std::string_view table = "Data/DatabaseObjects/EnemyGroupsDatabase";
  struct Member {
    RowOf<EnemyData> m_enemyType;
    int m_enemyQuantity = 1;
    WORDS(m_enemyType, m_enemyQuantity)
    FIELDS(m_enemyType, m_enemyQuantity)
  };
  FreeText m_id;
  std::vector<Member> m_groups;
  WORDS(m_id)
  LINES(m_groups)
  FIELDS(m_id, m_groups)
};
using EnemyGroupsDatabase = TypedDatabase<EnemyGroupData>;

// How much stronger the defenders get with each district.
struct EnemyLevelData {
  static constexpr std::string_view table = "Data/DatabaseObjects/EnemyLevelDatabase";
  int m_enemyLevelDistrictThreshold = 0;
  float m_attackDamageIncrease = 0;
  float m_skillDamageIncrease = 0;
  float m_skillArmourIncrease = 0;
  float m_maxHealthIncrease = 0;
  float m_progressHelper = 0;

  std::string Id() const { return std::to_string(m_enemyLevelDistrictThreshold); }
  int LevelThreshold() const { return m_enemyLevelDistrictThreshold; }
  Growth growth(BaseStat) const;  // none for what levels do not raise
  WORDS(m_enemyLevelDistrictThreshold)
  FIELDS(m_enemyLevelDistrictThreshold, m_attackDamageIncrease, m_skillDamageIncrease, m_skillArmourIncrease,
         m_maxHealthIncrease, m_progressHelper)
};
class EnemyLevelDatabase : public TypedDatabase<EnemyLevelData> {
 public:
  using TypedDatabase::TypedDatabase;
  double GetStatIncrease(BaseStat type, int level) const {
    return CalculateProgressStatIncrease(Definitions(), type, level);
  }
};
}  // namespace data
