#include "player/missions/missions.h"

#include <algorithm>
#include <stdexcept>

#include "data/balance/config_meta.h"
#include "data/config/tutorials.h"
#include "data/economy/mission_names.h"
#include "data/economy/missions.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation_utility.h"
#include "data/tables/find.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/formats/numbers.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/rewards/shop_drops.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"

namespace GameLogic {
using data::MissionKind;

namespace {
// A kind of mission, and the member of HeroStats that counts its progress: either `count` or `amount`.
struct Counter {
  MissionKind kind;
  int HeroStats::*count = nullptr;
  double HeroStats::*amount = nullptr;
};
constexpr Counter counters[] = {{MissionKind::KillEnemies, nullptr, &HeroStats::MonstersKilled},
                                {MissionKind::KillBosses, &HeroStats::BossesKilled},
                                {MissionKind::KillMonsterBosses, &HeroStats::CityBossesKilled},
                                {MissionKind::ProgressCity, &HeroStats::CityBossesKilled},
                                {MissionKind::ProgressDistricts, &HeroStats::FloorsCompleted},
                                {MissionKind::KillWithSkills, &HeroStats::SkillKills},
                                {MissionKind::WalkingKills, &HeroStats::WalkingKills},
                                {MissionKind::KillFrenzy, &HeroStats::MinionsKilledDuringFrenzy},
                                {MissionKind::KillMultiMonster, nullptr, &HeroStats::MultikilledMonsters},
                                {MissionKind::DestroyBuildings, &HeroStats::BuildingsDestroyed},
                                {MissionKind::CritHits, &HeroStats::CriticalHitsPerformed},
                                {MissionKind::OfflineKills, nullptr, &HeroStats::OfflineKills},
                                {MissionKind::LevelMonster, &HeroStats::MonsterLevelUps},
                                {MissionKind::LevelPlayer, &HeroStats::RankUps},
                                {MissionKind::EnhanceMonsters, &HeroStats::MonsterEnhancements},
                                {MissionKind::CraftMaterials, &HeroStats::MaterialsCrafted},
                                {MissionKind::SkillTreePoints, &HeroStats::SkillPointsUsed},
                                {MissionKind::UpgradeStats, nullptr, &HeroStats::ItemUpgrades},
                                {MissionKind::UpgradePerks, &HeroStats::PerkUpgrades},
                                {MissionKind::MonsterGacha, &HeroStats::GatchasOpened},
                                {MissionKind::FomoPurchase, &HeroStats::FOMOPurchases},
                                {MissionKind::WatchVideos, &HeroStats::FreeGiftsClaimed}};

bool canMeasureProgress(MissionKind kind) {
  return kind == MissionKind::Multikill || kind == MissionKind::CompleteAll ||
         data::findBy(counters, &Counter::kind, kind);
}
void checkMissionKinds(Resources& content) {
  for (auto& mission : content.table<data::MissionsData>(data::MissionsData::table)) {
    if (!canMeasureProgress(mission.m_goalName.kind))
      throw std::runtime_error(mission.m_goalID + ": no count in HeroStats measures " +
                               mission.m_goalName.name);
    checkNamesExist({{"text", mission.m_goalName.description()}});
  }
}
const bool registeredAtStart = registerTableRule(data::MissionsData::table, checkMissionKinds);
}  // namespace

double GetValue(const HeroStats& stats, const data::MissionsData& mission) {
  const MissionKind kind = mission.m_goalName.kind;
  if (kind == MissionKind::Multikill) {
    const auto ofThisSize = stats.MultikillsBySize.find(mission.m_requirement);
    return ofThisSize == stats.MultikillsBySize.end() ? 0 : ofThisSize->second;
  }
  const auto* counter = data::findBy(counters, &Counter::kind, kind);
  if (!counter) return 0;
  return counter->count ? stats.*counter->count : stats.*counter->amount;
}

void SetValue(HeroStats& stats, const data::MissionsData& mission, double value) {
  const MissionKind kind = mission.m_goalName.kind;
  if (kind == MissionKind::Multikill) stats.MultikillsBySize[mission.m_requirement] = static_cast<int>(value);
  const auto* counter = data::findBy(counters, &Counter::kind, kind);
  if (counter && counter->count) stats.*counter->count = static_cast<int>(value);
  if (counter && counter->amount) stats.*counter->amount = value;
}

std::string GetFormattedMissionDescription(const data::MissionsData& mission, double requirement) {
  std::string text = data::L(mission.m_goalName.description());
  data::replaceAll(text, "$Amount$", formatNumber(requirement, "0"));
  data::replaceAll(text, "$Least$", std::to_string(App::ConfigMeta::MULTIKILL_REWARD_MIN_KILL_COUNT));
  return text;
}

GoalProgress computeProgress(double done, double required) {
  return {done, required, required < 1 ? 0 : static_cast<float>(std::clamp(done / required, 0.0, 1.0))};
}

bool MissionInstance::IsMainMission() const { return Mission->m_goalName.kind == MissionKind::CompleteAll; }
bool MissionInstance::IsNufMission() const { return Mission->m_goalName.kind == MissionKind::NufStep; }

MissionInstance& addMission(MissionSet& set, const HeroStats& statsAtStart,
                            const data::MissionSetsData::MissionRewardData& row, int number) {
  MissionInstance& added = set.Instances.emplace_back();
  added.Mission = tableRow<data::MissionsDatabase>(row.m_missionId);
  added.RewardId = row.m_rewardId;
  added.MissionIdentifier = number;
  added.StartValue = GetValue(statsAtStart, *added.Mission);
  return added;
}

MissionSet createMissionSet(const HeroStats& statsAtStart, const data::MissionSetsData& definition) {
  MissionSet set{.Id = definition.m_id, .StartTime = static_cast<double>(serverTime())};
  for (auto& row : definition.m_missions)
    addMission(set, statsAtStart, row, static_cast<int>(set.Instances.size()));
  return set;
}

GoalProgress GetMissionProgress(const Progress& progress, const MissionInstance& mission) {
  GoalProgress result;
  if (mission.IsMainMission()) {
    const auto& set = progress.CurrentMissionSet->Instances;
    const auto claimed =
        std::ranges::count_if(set, [](auto& other) { return !other.IsMainMission() && other.RewardClaimed; });
    const auto others = std::ranges::count(set, false, &MissionInstance::IsMainMission);
    result = computeProgress(static_cast<double>(claimed), static_cast<double>(others));
  } else {
    const double value = GetValue(*progress.CumulativeHeroStats, *mission.Mission);
    result = computeProgress(value - mission.StartValue, mission.Mission->m_requirement);
  }
  if (mission.RewardClaimed) result.share = 1;
  return result;
}

void FillReward(const Player& player, const MissionInstance& mission, Reward& reward) {
  if (!mission.RewardShopEntryId.empty()) addShopEntryDrop(player, reward, mission.RewardShopEntryId);
  if (mission.RewardDiamonds > 0) reward.addResourceDrop(data::ResourceType::Diamond, mission.RewardDiamonds);
}
bool IsReadyToClaim(const Progress& progress, const MissionInstance& mission) {
  return !mission.RewardClaimed && GetMissionProgress(progress, mission).isComplete();
}

bool AllMissionsReadyToClaim(const Progress& progress) {
  return progress.CurrentMissionSet &&
         std::ranges::all_of(progress.CurrentMissionSet->Instances,
                             [&](auto& mission) { return IsReadyToClaim(progress, mission); });
}
int GetNumCompletedMissionsRequiredForBigPrize(const Progress& progress) {
  const int opened = progress.CumulativeHeroStats->MissionBigPrizesOpened +
                     progress.NonCumulativeHeroStats->MissionBigPrizesOpened;
  return opened == 0 ? App::ConfigMeta::NUM_COMPLETED_MISSIONS_REQUIRED_FOR_BIG_PRIZE_FTUE
                     : App::ConfigMeta::NUM_COMPLETED_MISSIONS_REQUIRED_FOR_BIG_PRIZE;
}
bool AllMissionsClaimed(const MissionSet& set) {
  return std::ranges::all_of(set.Instances, &MissionInstance::RewardClaimed);
}

int GetNumRewardableMissions(const Progress& progress) {
  if (!progress.CurrentMissionSet) return 0;
  return static_cast<int>(std::ranges::count_if(progress.CurrentMissionSet->Instances, [&](auto& mission) {
    return IsReadyToClaim(progress, mission);
  }));
}

const MissionInstance* GetFirstRewardableMissionInstance(const Progress& progress) {
  if (!progress.CurrentMissionSet) return nullptr;
  const auto& missions = progress.CurrentMissionSet->Instances;
  const auto ready =
      std::ranges::find_if(missions, [&](auto& mission) { return IsReadyToClaim(progress, mission); });
  return ready == missions.end() ? nullptr : &*ready;
}

int GetNumActiveMissions(const MissionSet& set) {
  return static_cast<int>(std::ranges::count(set.Instances, false, &MissionInstance::RewardClaimed));
}
int GetNumCompletedMissions(const Progress& progress) {
  if (!progress.CurrentMissionSet) return 0;
  const auto& missions = progress.CurrentMissionSet->Instances;
  return static_cast<int>(std::ranges::count(missions, true, &MissionInstance::RewardClaimed)) +
         GetNumRewardableMissions(progress);
}
int GetNumUninspectedMissions(const MissionSet& set) {
  return static_cast<int>(std::ranges::count(set.Instances, false, &MissionInstance::Inspected));
}
int64_t TimeLeft(const MissionSet& set) { return static_cast<int64_t>(set.EndTime) - serverTime(); }

bool IsFirstMissionSet(const Progress& progress) {
  return progress.CumulativeHeroStats->TotalMissionSetsCompleted == 0;
}
bool doUnlockMissions(const Progress& progress) {
  return progress.PrestigeLevel > 1 ||
         progress.hasCompletedAllTutorialsInCategory(App::ConfigTutorials::MISSION_AND_PET_TUTORIALS);
}

bool CompareByCompletion(const Progress& progress, const MissionInstance& a, const MissionInstance& b) {
  if (a.RewardClaimed != b.RewardClaimed) return b.RewardClaimed;
  return GetMissionProgress(progress, a).share > GetMissionProgress(progress, b).share;
}
}  // namespace GameLogic
