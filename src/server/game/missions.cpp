#include "server/game/missions.h"

#include "data/economy/mission_names.h"
#include "data/economy/missions.h"
#include "data/economy/prices.h"
#include "data/economy/squad.h"
#include "data/enums/chest_type.h"
#include "data/enums/mission_type.h"
#include "data/enums/reward_source_type.h"
#include "server/game/answers.h"
#include "server/game/profiles.h"
#include "server/game/rewards.h"

namespace server {
namespace {
// Returns the next set in the table that fits the player's rank. After the last set, the first one follows.
const data::MissionSetsData& nextSet(ServerContext& context, const RemotePlayerData& profile) {
  const auto& sets = context.table<data::MissionSetsDatabase>().Definitions();
  const auto current = std::ranges::find(sets, profile.MissionCollection.SetId, &data::MissionSetsData::m_id);
  const size_t first = current == sets.end() ? 0 : current - sets.begin() + 1;
  for (size_t i = 0; i < sets.size(); ++i) {
    const auto& set = sets[(first + i) % sets.size()];
    if (profile.Level.Level >= set.m_playerLevelMin && profile.Level.Level <= set.m_playerLevelMax)
      return set;
  }
  throw Refusal("there are no missions for rank " + std::to_string(profile.Level.Level));
}
}  // namespace

RemoteMissionCollectionData newMissions(ServerContext& context, const RemotePlayerData& profile) {
  constexpr double fromNowOn = -1;
  const auto& set = nextSet(context, profile);
  const auto duration = static_cast<double>(context.config.m_missionRefreshDelay);
  RemoteMissionCollectionData missions{.SetId = set.m_id,
                                       .MissionType = data::MissionType::Adventure,
                                       .Missions = {},
                                       .RefreshTimeStamp = static_cast<double>(context.now()) + duration,
                                       .CollectionDuration = duration};
  for (auto& mission : set.m_missions) {
    missions.Missions.push_back({.MissionId = static_cast<int>(missions.Missions.size()),
                                 .MissionName = std::string(mission.m_missionId),
                                 .StartValue = fromNowOn});
  }
  return missions;
}

namespace {
// Returns the player's missions. If he has none, or their time is over, he first gets a new set.
RemoteMissionCollectionData refreshMissions(const requests::RefreshMissions&, Visit& visit) {
  auto& missions = visit.profile().MissionCollection;
  if (missions.Missions.empty() || missions.RefreshTimeStamp <= static_cast<double>(visit.context.now()))
    missions = newMissions(visit.context, visit.profile());
  return missions;
}

// Counts a mission whose reward the player has claimed.
void countMission(Visit& visit) {
  addToCount(visit.profile().User.LifetimeStats.MissionsCompleted, 1);
  // Count the mission in the story's profile, even during a hunt: completed missions raise the reward of the
  // next prestige.
  changeStoryProfile(visit, [](RemotePlayerData& story) {
    addToCount(story.Progress.GameProgressStats.MissionsCompleted, 1);
  });
}

// Whether the mission is done. The game saves before it claims, so the progress in the stored profile is up
// to date.
bool isDone(Visit& visit, const RemoteMissionData& mission, std::string_view id) {
  const auto* row = visit.context.table<data::MissionsDatabase>().GetDefinitionByStringId(id);
  if (!row) return false;
  if (row->m_goalName.kind != data::MissionKind::CompleteAll)
    return mission.MissionProgress >= row->m_requirement;
  return std::ranges::all_of(visit.profile().MissionCollection.Missions, [&mission](auto& other) {
    return other.Claimed || other.MissionId == mission.MissionId;
  });
}

ClaimMissionRewardResponseData claimMission(const requests::ClaimMission& request, Visit& visit) {
  RemotePlayerData& profile = visit.profile();
  auto& missions = profile.MissionCollection;
  const auto* set = visit.context.table<data::MissionSetsDatabase>().GetDefinitionByStringId(missions.SetId);
  const auto mission = std::ranges::find(missions.Missions, request.MissionId, &RemoteMissionData::MissionId);
  const auto* row = set && request.SetId == missions.SetId && mission != missions.Missions.end()
                        ? findMission(*set, mission->MissionName, mission->MissionId)
                        : nullptr;
  if (!row)
    throw Refusal("the player has no mission " + std::to_string(request.MissionId) + " of the set '" +
                  request.SetId + "' now");
  if (mission->Claimed)
    throw Refusal("the reward of the mission " + row->m_missionId + " has been claimed already");
  if (!isDone(visit, *mission, row->m_missionId))
    throw Refusal("the mission " + row->m_missionId + " is not done");
  mission->Claimed = true;

  Rewards rewards{
      rewardOf(visit.context, row->m_rewardId, {data::ChestType::Mission, data::RewardSourceType::Mission})};
  grantWithRankRewards(visit, rewards);
  countMission(visit);
  if (std::ranges::all_of(missions.Missions, &RemoteMissionData::Claimed))
    addToCount(profile.User.LifetimeStats.TotalMissionSetsCompleted, 1);
  return {.Successful = true,
          .Rewards = std::move(rewards),
          .ExpireTimeStamp = missions.RefreshTimeStamp,
          .TimerDuration = visit.context.config.m_missionRefreshDelay};
}

const Answers registeredAtStart{refreshMissions, claimMission};
}  // namespace
}  // namespace server
