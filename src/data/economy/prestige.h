#pragma once
#include "data/enums/rewards.h"
#include "data/tables/ids.h"
#include "data/tables/typed_database.h"
#include "engine/fields/demands.h"

namespace data {
struct CostData;

// What earlier versions of the game required for each prestige. These requirements have no effect any more.
struct PrestigeLevelData {
  static constexpr std::string_view table = "Data/DatabaseObjects/PrestigeLevelDatabase";
  FreeText m_id;
  int m_missionsRequired = 0;
  int m_districtRequired = 0;
  WORDS(m_id)
  FIELDS(m_id, m_missionsRequired, m_districtRequired)
};
using PrestigeLevelDatabase = TypedDatabase<PrestigeLevelData>;

// The reward for a prestige, by the district that the player has reached. Completed missions can raise the
// number of tokens in the reward.
struct PrestigeDistrictMilestoneData {
  static constexpr std::string_view table = "Data/DatabaseObjects/PrestigeDistrictMilestoneDatabase";
  FreeText m_id;
  int m_districtRequired = 0;
  Required<RewardId> m_rewardId;
  WORDS(m_id)
  FIELDS(m_id, m_districtRequired, m_rewardId)
};
using PrestigeDistrictMilestoneDatabase = TypedDatabase<PrestigeDistrictMilestoneData>;

struct PrestigeMissionMilestoneData {
  static constexpr std::string_view table = "Data/DatabaseObjects/PrestigeMissionMilestoneDatabase";
  FreeText m_id;
  int m_missionsRequired = 0;
  float m_prestigeRewardMultiplier = 1;
  WORDS(m_id)
  FIELDS(m_id, m_missionsRequired, m_prestigeRewardMultiplier)
};
using PrestigeMissionMilestoneDatabase = TypedDatabase<PrestigeMissionMilestoneData>;

// How much each buff from a boost or a boss hunt raises its stat, as a fraction.
struct BuffValuesData {
  float m_attackDamage = 0;
  float m_critDamage = 0;
  float m_skillDamage = 0;
  float m_maxHealth = 0;
  float m_goldFromEnemies = 0;
  float m_frenzyDuration = 0;

  // Returns the buff's value; null if there is no buff with this id.
  const float* of(std::string_view buffId) const;
  WORDS(m_attackDamage, m_critDamage, m_skillDamage, m_maxHealth, m_goldFromEnemies, m_frenzyDuration)
  FIELDS(m_attackDamage, m_critDamage, m_skillDamage, m_maxHealth, m_goldFromEnemies, m_frenzyDuration)
};
// Returns the key of the buff's name; "[… UNKNOWN]" for an unknown buff.
TextKey buffName(std::string_view buffId);

struct PrestigeBuffValuesData : BuffValuesData {
  static constexpr std::string_view table = "Data/DatabaseObjects/PrestigeBuffValuesDatabase";
  FreeText m_id;
  WORDS(m_id)
  template <class Walk>
  void fields(const Walk& see) {
    see("m_id", m_id);
    see("m_buffAttackDamage", m_attackDamage);
    see("m_buffCritDamage", m_critDamage);
    see("m_buffSkillDamage", m_skillDamage);
    see("m_buffMaxHealth", m_maxHealth);
    see("m_buffGoldFromEnemies", m_goldFromEnemies);
    see("m_buffFrenzyDuration", m_frenzyDuration);
  }
};
class PrestigeBuffValuesDatabase : public TypedDatabase<PrestigeBuffValuesData> {
 public:
  using TypedDatabase::TypedDatabase;
  // Returns the value of a buff as a fraction; -1 for an unknown buff. `level` counts from 1.
  float GetPrestigeBuffValueFromBuffId(std::string_view buffId, int level) const;
};

// A boost that players can buy with tokens. The game offers the boosts in the order of these rows.
struct PrestigeBuffOrderData {
  static constexpr std::string_view table = "Data/DatabaseObjects/PrestigeBuffOrderDatabase";
  FreeText m_id;  // id of the buff that the boost gives, such as "buff_attack_damage"
  // The highest level of the boost that a player can buy; 0: all levels that PrestigeBuffValuesDatabase has.
  int m_maxCount = 0;
  void checkContent() const;
  WORDS(m_id, m_maxCount)
  FIELDS(m_id, m_maxCount)
};
using PrestigeBuffOrderDatabase = TypedDatabase<PrestigeBuffOrderData>;

struct PrestigeBuffCostData {
  static constexpr std::string_view table = "Data/DatabaseObjects/PrestigeBuffCostDatabase";
  int m_prestigeBuffLevelBracket = 0;  // the price applies from this level of a boost on
  Required<CostId> m_costId;
  std::string Id() const { return std::to_string(m_prestigeBuffLevelBracket); }
  WORDS(m_prestigeBuffLevelBracket, m_costId)
  FIELDS(m_prestigeBuffLevelBracket, m_costId)
};
class PrestigeBuffCostDatabase : public TypedDatabase<PrestigeBuffCostData> {
 public:
  using TypedDatabase::TypedDatabase;
  // Returns the price of a boost's level in tokens; the largest `int` if it has none. The first level is 1.
  int tokens(int buffLevel, const TypedDatabase<CostData>&) const;
};

// Returns the index of the last row whose requirement is reached; also 0 if none is.
template <class Database, class Requirement>
int lastReachedMilestone(const Database& milestones, Requirement required, int reached) {
  int level = 0;
  while (level + 1 < milestones.Count() && milestones.Definitions()[level + 1].*required <= reached) ++level;
  return level;
}
}  // namespace data
