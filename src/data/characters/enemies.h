#pragma once
#include "data/characters/prefabs.h"
#include "data/characters/projectiles.h"
#include "data/characters/stats.h"
#include "data/enums/ai_behaviour_type.h"
#include "data/enums/dungeon.h"
#include "data/enums/growing.h"
#include "data/tables/how_many.h"
#include "data/tables/stat_increase_data.h"
#include "engine/fields/demands.h"

namespace data {
// A kind of defender, a boss that players cannot own, or a helper that perks bring into the fight.
struct EnemyData : IStatData {
  static constexpr std::string_view table = "Data/DatabaseObjects/EnemyDatabase";
  // The id of the character, and of its entry in the table of skills.
  FreeText m_id;
  RowOf<ProjectileData> m_projectileId;
  bool m_isUsed = true;
  CharacterPrefab m_prefab{};  // the character's template; UNSPECIFIED: the one with the name m_id
  // Seconds after which a helper that a perk has summoned dies by itself; 0: never.
  float m_limitedLifetimeSeconds = 0;
  AiBehaviourType m_coreBehaviour{},  // how it fights; None: shoots if m_attackRange is set, else strikes
      m_bossBehaviour{};              // how it fights as a boss; None: the same as m_coreBehaviour
  // The first text names the skill of m_bossBehaviour. With the behaviour BossCaster, further texts name
  // perks that the boss gets.
  std::vector<FreeText> m_bossAiParameters;

  // Here, m_softCurrencyForDestroying is a factor for the coins that the district pays for one defender.
  EnemyData() { m_evoSize = 1, m_softCurrencyForDestroying = 1; }
  bool isMachine() const { return m_evoSize > 1; }  // such as a tank; false for soldiers
  void checkContent() const;
  bool isMelee() const { return m_attackRange == 0; }
  // Returns m_coreBehaviour or, if that is None, the behaviour that fits m_attackRange.
  AiBehaviourType coreBehaviour() const;
  WORDS(m_id)
  FIELDS(m_id, m_evoSize, m_attackRange, m_projectileId, m_projectileAccuracy, m_attackDamage, m_attackSpeed,
         m_splashDamage, m_splashDamageRadius, m_splashDamageBuildingRadius, m_critChance, m_critDamage,
         m_skillDamage, m_skillArmour, m_maxHealth, m_movementSpeed, m_agro, m_stepDamage, m_footstepRadius,
         m_dodgeChance, m_isUsed, m_prefab, m_limitedLifetimeSeconds, m_softCurrencyForDestroying,
         m_coreBehaviour, m_bossBehaviour, m_bossAiParameters)
};
using EnemyDatabase = TypedDatabase<EnemyData>;

// Returns the defender's template: m_prefab, or else the one with the name m_id; UNSPECIFIED if it has none.
CharacterPrefab prefabOf(const EnemyData&);

// Defenders that appear together, in the order in which they take their positions.
struct EnemyGroupData {
  static constexpr std::string_view table = "Data/DatabaseObjects/EnemyGroupsDatabase";
  struct Member {
    Required<RowOf<EnemyData>> m_enemyType;
    SmallCount m_enemyQuantity = 1;
    WORDS(m_enemyType, m_enemyQuantity)
    FIELDS(m_enemyType, m_enemyQuantity)
  };
  FreeText m_id;
  std::vector<Member> m_groups;
  bool isEmpty() const;
  void checkContent() const;
  WORDS(m_id)
  LINES(m_groups)
  FIELDS(m_id, m_groups)
};
using EnemyGroupsDatabase = TypedDatabase<EnemyGroupData>;

// By how much the defenders get stronger with each district, from district m_enemyLevelDistrictThreshold on.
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
  void checkContent() const;
  float GetIncrease(BaseStat) const;  // by what share the stat grows with each district; 0: not at all
  float GetScale(BaseStat) const { return 1; }
  float GetProgressHelper(BaseStat) const { return m_progressHelper; }
  WORDS(m_enemyLevelDistrictThreshold)
  FIELDS(m_enemyLevelDistrictThreshold, m_attackDamageIncrease, m_skillDamageIncrease, m_skillArmourIncrease,
         m_maxHealthIncrease, m_progressHelper)
};
class EnemyLevelDatabase : public TypedDatabase<EnemyLevelData> {
 public:
  using TypedDatabase::TypedDatabase;
  double GetStatIncrease(BaseStat type, int level) const {
    return StatIncreaseDataHelper::CalculateProgressStatIncrease(Definitions(), type, level);
  }
};

// A defender of an older version of the game. The table is read and checked, but nothing uses it.
struct RulesEnemyData {
  static constexpr std::string_view table = "Data/DatabaseObjects/RulesEnemyDatabase";
  struct StatPropertiesData {
    double Life = 0, AttacksPerSecond = 0, AttackRange = 0, DamagePerHit = 0, CriticalHitChancePct = 0,
           CriticalHitMultiplier = 0, CleaveDamagePct = 0, CleaveRange = 0, MovementSpeed = 0, Threat = 0;
    FIELDS(Life, AttacksPerSecond, AttackRange, DamagePerHit, CriticalHitChancePct, CriticalHitMultiplier,
           CleaveDamagePct, CleaveRange, MovementSpeed, Threat)
  };
  FreeText m_id, m_name;
  CharacterType m_type{};
  CharacterPrefab m_prefab{};
  int m_rarity = 0;
  AiBehaviourType m_coreBehaviour{}, m_bossBehaviour{};
  std::vector<FreeText> m_bossAiParameters;
  PerkType m_bossPerk{};
  ProjectileType m_projectileType{};
  float m_attackContactTimeNormalized = 0;
  StatPropertiesData m_statProperties;
  WORDS(m_id)
  FIELDS(m_id, m_name, m_type, m_prefab, m_rarity, m_coreBehaviour, m_bossBehaviour, m_bossAiParameters,
         m_bossPerk, m_projectileType, m_attackContactTimeNormalized, m_statProperties)
};
using RulesEnemyDatabase = TypedDatabase<RulesEnemyData>;

// A dungeon of an older version of the game. The table is read and checked, but nothing uses it.
struct RulesDungeonData {
  static constexpr std::string_view table = "Data/DatabaseObjects/RulesDungeonDatabase";
  FreeText m_id, m_name;
  int m_levelRequirement = 0, m_exploreCost = 0, m_baseDifficulty = 0, m_energyCost = 0, m_floorCount = 0;
  CharacterType m_primaryMinionType{}, m_secondaryMinionType{};
  std::vector<FreeText> m_bossPool;
  FreeText m_bossType;
  DungeonThemeType m_theme{};
  FreeText m_mood, m_style;
  std::vector<FreeText> m_lootPool, m_layoutPool;
  FreeText m_ftueBoss;
  WORDS(m_id)
  FIELDS(m_id, m_name, m_levelRequirement, m_exploreCost, m_baseDifficulty, m_energyCost, m_floorCount,
         m_primaryMinionType, m_secondaryMinionType, m_bossPool, m_bossType, m_theme, m_mood, m_style,
         m_lootPool, m_layoutPool, m_ftueBoss)
};
using RulesDungeonDatabase = TypedDatabase<RulesDungeonData>;
}  // namespace data
