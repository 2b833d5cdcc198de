#pragma once
#include <optional>

#include "data/tables/ids.h"
#include "data/tables/typed_database.h"
#include "engine/fields/demands.h"

namespace data {
// What a mission can ask the player to do.
ENUM(MissionKind, KillEnemies, CoinBooster, CollectOfflineCoins, OfflineKills, UltimateSkills,
     DestroyBuildings, DestroyMultiMonster, KillMultiMonster, KillWithSkills, KillWithMultiSkills, Multikill,
     MultiDestroy, KillFrenzy, LevelMonster, UpgradeStats, UpgradePerks, MonsterGacha, FomoPurchase, NufStep,
     CollectOfflineTimes, KillBosses, KillMonsterBosses, ProgressDistricts, ProgressCity, CritHits,
     WalkingKills, LevelPlayer, SkillsFrenzy, BossKillFrenzy, WatchVideos, SkillTreePoints, UnlockPerks,
     EnhanceMonsters, CraftMaterials, CollectXpPotions, CompleteAll)

// What the player has to do in a mission. Content writes `kill_enemies` for MissionKind::KillEnemies.
struct MissionGoal {
  FreeText name;
  MissionKind kind{};

  static constexpr std::string_view form = "a mission's goal, such as kill_enemies,";
  bool parse(std::string_view);
  std::string print() const { return name; }
  TextKey description() const;  // returns the key of the goal's text, such as MISSION_KILL_ENEMIES_DESC
};

ENUM(MissionCategory, None, Return, Play, Experiment, Evolve, Store, Boss_Hunt, Other, Completion)

struct MissionsData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MissionsDatabase";
  FreeText m_goalID;
  MissionGoal m_goalName;
  MissionCategory m_category{};
  Positive<int> m_requirement = 1;
  Sprite m_icon;
  std::string Id() const { return m_goalID; }
  WORDS(m_goalID)
  FIELDS(m_goalID, m_goalName, m_category, m_requirement, m_icon)
};
using MissionsDatabase = TypedDatabase<MissionsData>;

// The missions that a player gets together, each with its reward.
struct MissionSetsData {
  static constexpr std::string_view table = "Data/DatabaseObjects/MissionSetsDatabase";
  struct MissionRewardData {
    Required<RowOf<MissionsData>> m_missionId;
    Required<RewardId> m_rewardId;
    WORDS(m_missionId, m_rewardId)
    FIELDS(m_missionId, m_rewardId)
  };
  FreeText m_id;
  int m_playerLevelMin = 0, m_playerLevelMax = 0;  // player ranks for which the server chooses this set
  // Old profiles refer to a mission by its index in this list.
  Required<std::vector<MissionRewardData>> m_missions;
  WORDS(m_id)
  LINES(m_missions)
  FIELDS(m_id, m_playerLevelMin, m_playerLevelMax, m_missions)
};
using MissionSetsDatabase = TypedDatabase<MissionSetsData>;
}  // namespace data

namespace App::ConfigMeta {
// ---- Older missions, which no player gets any more
struct MissionConfig {
  FreeText Id;
  std::vector<double> Difficulty;
  bool Enabled = true;
};
inline std::vector<MissionConfig> MISSIONS;
std::vector<std::string> GetActiveMissionsIds();
// Returns how much a mission requires at this difficulty; 1 for an unknown mission. Only tests use this
// function.
double GetMissionRequirement(std::string_view missionId, int difficultyIndex);
bool IsMissionIdActive(std::string_view missionId);
}  // namespace App::ConfigMeta

namespace App::ConfigMissions {
// Returns the amount to show on a mission's reward. `diamonds` counts only if `titleInShop` is not set.
std::string GetMissionRewardTitle(const std::optional<std::string>& titleInShop, double diamonds);
}  // namespace App::ConfigMissions
