#include "player/commands/missions.h"

#include <algorithm>

#include "data/balance/config_meta.h"
#include "data/config/ui.h"
#include "data/enums/chest_type.h"
#include "data/enums/resource_type.h"
#include "player/binder.h"
#include "player/commands/deal.h"
#include "player/commands/rewards.h"
#include "player/commands/save.h"
#include "player/events/player_events.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/save_service.h"

namespace GameLogic {
namespace {
// Returns the mission whose reward this request claims; null if the player has other missions by now.
Ref<MissionInstance> findClaimedMission(Progress& progress, const online::requests::ClaimMission& claim) {
  auto& set = progress.CurrentMissionSet;
  if (!set || set->Id != claim.SetId) return nullptr;
  const auto mission =
      std::ranges::find(set->Instances, claim.MissionId, &MissionInstance::MissionIdentifier);
  return mission == set->Instances.end() ? nullptr : &*mission;
}
}  // namespace

Routine<> CmdStartMissionSet() {
  // The player has not asked for new missions, so he is not told if this request fails. The game tries again
  // later.
  const auto chosen = sendInBackground(online::requests::RefreshMissions{});
  co_await chosen;
  if (!chosen.IsSuccessful()) co_return;
  OnlineSaveLoadHelper::LoadMissionData(player().progress, chosen.Data());
  playerEvents().MissionSetStarted();
}

Routine<std::vector<Reward>> CmdEndMission(Ref<MissionInstance> mission) {
  const auto player = Binder::GameState.Player;
  Progress& progress = player->progress;
  if (!mission || mission->IsBeingClaimed.on() || mission->RewardClaimed ||
      !IsReadyToClaim(progress, *mission))
    co_return {};
  const Token once = mission->IsBeingClaimed.hold(), waits = holdFightWithOverlay();
  const online::requests::ClaimMission request{.SetId = progress.CurrentMissionSet->Id,
                                               .MissionId = mission->MissionIdentifier};
  co_await CmdSavePlayerDataToOnlineStorage();  // the server checks the saved profile for completed missions
  const auto claim = co_await WaitForRequest(request);
  if (!claim) co_return {};

  auto shown = CmdGrantAndListRewards(
      claim->Rewards,
      {.words = App::ConfigUi::CeremonyEntries::MISSION_REWARD, .combined = {data::ChestType::PlayerLevel}});
  ++progress.CompletedZQTMissions;
  PrestigeUtils::UpgradeMissionMilestone(*player);
  mission = findClaimedMission(progress, request);  // the server may have sent all missions again meanwhile
  if (!mission) co_return shown;
  mission->RewardClaimed = mission->Inspected = true;
  MissionSet& set = *progress.CurrentMissionSet;
  if (AllMissionsClaimed(set)) ++progress.CumulativeHeroStats->TotalMissionSetsCompleted;
  set.EndTime = claim->ExpireTimeStamp;
  progress.MissionSetDuration = static_cast<double>(claim->TimerDuration);
  playerEvents().MissionEnded(mission);
  co_return shown;
}

void CmdInspectMission(MissionInstance& mission) {
  if (std::exchange(mission.Inspected, true)) return;
  playerEvents().MissionInspected(mission);
}

double CmdClaimAchievement(const AchievementTier& achievement) {
  Progress& progress = player().progress;
  if (!canComplete(progress, achievement.id, achievement.tier)) return 0;
  const double gems = App::ConfigMeta::ACHIEVEMENT_TIER_DIAMOND_REWARDS.at(size_t(achievement.tier) - 1);
  Reward won;
  won.addResourceDrop(data::ResourceType::Diamond, gems);
  CmdConsumeReward(won);
  progress.CumulativeHeroStats->AchievementTiers[achievement.id] = achievement.tier;
  CmdMarkAchievementAsNotified(achievement);
  saveAtOnce();
  playerEvents().AchievementClaimed(achievement.id, achievement.tier);
  return gems;
}

void CmdMarkAchievementAsNotified(const AchievementTier& achievement) {
  player().progress.CumulativeHeroStats->NotifiedTiers[achievement.id] = achievement.tier;
}

void CmdCompleteTutorial(const std::string& tutorialId) {
  auto& completed = player().progress.CompletedTutorials;
  if (std::ranges::count(completed, tutorialId)) return;
  completed.push_back(tutorialId);
  saveSoon();
  playerEvents().TutorialCompleted(tutorialId);
}
}  // namespace GameLogic
