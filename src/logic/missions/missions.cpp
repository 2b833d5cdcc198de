#include "logic/missions/missions.h"

#include <algorithm>

namespace GameLogic {
using data::MissionKind;

double GetValue(const HeroStats& stats, MissionKind kind) {
  switch (kind) {
    case MissionKind::KillEnemies: return stats.MonstersKilled;
    case MissionKind::KillBosses: return stats.BossesKilled;
    case MissionKind::KillMonsterBosses:
    case MissionKind::ProgressCity: return stats.CityBossesKilled;
    case MissionKind::ProgressDistricts: return stats.FloorsCompleted;
    case MissionKind::KillWithSkills: return stats.SkillKills;
    case MissionKind::WalkingKills: return stats.WalkingKills;
    case MissionKind::KillFrenzy: return stats.MinionsKilledDuringFrenzy;
    case MissionKind::KillMultiMonster: return stats.MultikilledMonsters;
    case MissionKind::Multikill: return stats.Multikills;
    case MissionKind::DestroyBuildings: return stats.BuildingsDestroyed;
    case MissionKind::CritHits: return stats.CriticalHitsPerformed;
    case MissionKind::OfflineKills: return stats.OfflineKills;
    case MissionKind::LevelMonster: return stats.MonsterLevelUps;
    case MissionKind::LevelPlayer: return stats.RankUps;
    case MissionKind::EnhanceMonsters: return stats.MonsterEnhancements;
    case MissionKind::CraftMaterials: return stats.MaterialsCrafted;
    case MissionKind::SkillTreePoints: return stats.SkillPointsUsed;
    case MissionKind::UpgradeStats: return stats.ItemUpgrades;
    case MissionKind::UpgradePerks: return stats.PerkUpgrades;
    case MissionKind::MonsterGacha: return stats.GatchasOpened;
    case MissionKind::FomoPurchase: return stats.FOMOPurchases;
    case MissionKind::WatchVideos: return stats.FreeGiftsClaimed;
    default: return 0;
  }
}

Advance advance(double done, double required) {
  return {done, required < 1 ? 0 : static_cast<float>(std::clamp(done / required, 0.0, 1.0))};
}

bool MissionInstance::IsMainMission() const { return Mission->m_goalName.kind == MissionKind::CompleteAll; }

Advance GetMissionProgress(const Progress& progress, const MissionInstance& mission) {
  Advance result;
  if (mission.IsMainMission()) {
    const auto& set = progress.CurrentMissionSet->Instances;
    const auto claimed =
        std::ranges::count_if(set, [](auto& other) { return !other.IsMainMission() && other.RewardClaimed; });
    const auto others = std::ranges::count(set, false, &MissionInstance::IsMainMission);
    result = advance(static_cast<double>(claimed), static_cast<double>(others));
  } else {
    const double value = GetValue(progress.CumulativeHeroStats, mission.Mission->m_goalName.kind);
    result = advance(value - mission.StartValue, mission.Mission->m_requirement);
  }
  if (mission.RewardClaimed) result.share = 1;
  return result;
}

bool IsReadyToClaim(const Progress& progress, const MissionInstance& mission) {
  return !mission.RewardClaimed && GetMissionProgress(progress, mission).isComplete();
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

bool CompareByCompletion(const Progress& progress, const MissionInstance& a, const MissionInstance& b) {
  if (a.RewardClaimed != b.RewardClaimed) return b.RewardClaimed;
  return GetMissionProgress(progress, a).share > GetMissionProgress(progress, b).share;
}
}  // namespace GameLogic
