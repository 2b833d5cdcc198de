#include "logic/commands/missions.h"

#include "data/balance/config_meta.h"
#include "logic/binder.h"
#include "logic/commands/resources.h"
#include "logic/commands/rewards.h"
#include "logic/events/player_events.h"
#include "logic/player/prestige.h"
#include "logic/player/remote_profile.h"
#include "logic/rewards/remote_reward.h"
#include "online/game/online_service_manager.h"

namespace GameLogic {
Routine<> CmdStartMissionSet() {
  if (!Binder::OnlineServiceManager) co_return;
  const auto chosen = Binder::OnlineServiceManager->server.Send(online::requests::RefreshMissions{});
  co_await chosen;
  if (!chosen.IsSuccessful()) co_return;
  LoadMissionData(player().progress, chosen.Data());
  playerEvents().MissionSetStarted();
}

Routine<std::vector<Reward>> CmdEndMission(Ref<MissionInstance> mission) {
  const auto player = Binder::GameState.Player;
  Progress& progress = player->progress;
  if (!Binder::OnlineServiceManager || !mission || !IsReadyToClaim(progress, *mission)) co_return {};
  const auto claim = Binder::OnlineServiceManager->server.Send(online::requests::ClaimMission{
      .SetId = progress.CurrentMissionSet->Id, .MissionId = mission->MissionIdentifier});
  co_await claim;
  if (!claim.IsSuccessful()) co_return {};

  auto rewards = RemoteRewardsToLocalRewards(claim.Data().Rewards);
  for (auto& reward : rewards) CmdConsumeReward(reward);
  ++progress.CompletedMissions;
  UpgradeMissionMilestone(*player);
  if (!mission) co_return rewards;  // other missions have come meanwhile
  mission->RewardClaimed = mission->Inspected = true;
  MissionSet& set = *progress.CurrentMissionSet;
  if (AllMissionsClaimed(set)) ++progress.CumulativeHeroStats.TotalMissionSetsCompleted;
  set.EndTime = claim.Data().ExpireTimeStamp;
  progress.MissionSetDuration = static_cast<double>(claim.Data().TimerDuration);
  playerEvents().MissionEnded(mission);
  co_return rewards;
}

void CmdInspectMission(MissionInstance& mission) {
  if (std::exchange(mission.Inspected, true)) return;
  playerEvents().MissionInspected(mission);
}

double CmdClaimAchievement(const AchievementTier& achievement) {
  HeroStats& stats = player().progress.CumulativeHeroStats;
  stats.AchievementTiers[achievement.id] = stats.NotifiedTiers[achievement.id] = achievement.tier;
  const double gems = App::ConfigMeta::ACHIEVEMENT_TIER_DIAMOND_REWARDS.at(size_t(achievement.tier) - 1);
  CmdGainResources({.type = data::ResourceType::Diamond, .amount = gems, .instant = true});
  playerEvents().AchievementClaimed(achievement.id, achievement.tier);
  return gems;
}
}  // namespace GameLogic
