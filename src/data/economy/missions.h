#pragma once
#include <optional>

#include "data/tables/ids.h"
#include "data/tables/typed_database.h"
#include "engine/fields/demands.h"

namespace data {
// Everything that a mission can ask for.
ENUM(MissionKind, KillEnemies, CoinBooster, CollectOfflineCoins, OfflineKills, UltimateSkills,
     DestroyBuildings, DestroyMultiMonster, KillMultiMonster, KillWithSkills, KillWithMultiSkills, Multikill,
     MultiDestroy, KillFrenzy, LevelMonster, UpgradeStats, UpgradePerks, MonsterGacha, FomoPurchase, NufStep,
     CollectOfflineTimes, KillBosses, KillMonsterBosses, ProgressDistricts, ProgressCity, CritHits,
     WalkingKills, LevelPlayer, SkillsFrenzy, BossKillFrenzy, WatchVideos, SkillTreePoints, UnlockPerks,
     EnhanceMonsters, CraftMaterials, CollectXpPotions, CompleteAll)

// The kind that a goal names, in small letters with underscores: kill_enemies. It is also the goal's place
// in saves, requests and text keys.
struct MissionGoal {
  FreeText name;
  MissionKind kind{};

  static constexpr std::string_view form = "a mission's goal, such as kill_enemies,";
  bool parse(std::string_view);
  std::string print() const { return name; }
  TextKey description() const;  // MISSION_KILL_ENEMIES_DESC
};

ENUM(MissionCategory, None, Return, Play, Experiment, Evolve, Store, Boss_Hunt, Other, Completion)

struct MissionsData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MissionsDatabase";
  FreeText m_id;
  MissionGoal m_goalName;
  MissionCategory m_category{};
  Positive<int> m_requirement = 1;
  Sprite m_icon;
  WORDS(m_id)
  FIELDS(m_id, m_goalName, m_category, m_requirement, m_icon)
};
using MissionsDatabase = TypedDatabase<MissionsData>;

// The missions of one day, each with its reward. The place in the list is the mission's number.
struct MissionSetsData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MissionSetsDatabase";
  struct MissionRewardData {
    Required<RowOf<MissionsData>> m_missionId;
    Required<RewardId> m_rewardId;
    WORDS(m_missionId, m_rewardId)
    FIELDS(m_missionId, m_rewardId)
  };
  FreeText m_id;
  int m_playerLevelMin = 0, m_playerLevelMax = 0;  // for whom the server chooses it
  Required<std::vector<MissionRewardData>> m_missions;
  WORDS(m_id)
  LINES(m_missions)
  FIELDS(m_id, m_playerLevelMin, m_playerLevelMax, m_missions)
};
using MissionSetsDatabase = TypedDatabase<MissionSetsData>;

// ---- older missions, which nobody is given today. What they ask for grows step by step, and begins again
struct MissionConfig {
  FreeText Id;
  std::vector<double> Difficulty;
  bool Enabled = true;
};
inline std::vector<MissionConfig> MISSIONS;
std::vector<std::string> GetActiveMissionsIds();
double GetMissionRequirement(std::string_view missionId, int difficultyIndex);  // 1 if there is no such one
bool IsMissionIdActive(std::string_view missionId);

// What is written on a mission's reward: how much of what the shop calls it, or its gems. Empty for neither.
std::string GetMissionRewardTitle(const std::optional<std::string>& titleInShop, double diamonds);
}  // namespace data
