#include "online/game/event_list.h"

namespace online {
const EventRewardTierData* BossHuntEventModel::rewardFor(int rank) const {
  const auto& tiers = UserState.RawRewards.RewardTiers;
  const auto found = std::ranges::find_if(
      tiers, [rank](auto& tier) { return tier.MinRank <= rank && rank <= tier.MaxRank; });
  return found == tiers.end() ? nullptr : &*found;
}

std::string BossHuntEventModel::GetTopReward() const {
  const auto& tiers = UserState.RawRewards.RewardTiers;
  const auto found = std::ranges::min_element(tiers, {}, &EventRewardTierData::MinRank);
  return found == tiers.end() ? "" : std::string(found->RewardId);
}

std::vector<EventBuffData> BossHuntEventModel::allBuffs() const {
  auto buffs = UserState.BuffState.MilestoneBuffs;
  const auto& bought = UserState.BuffState.VendorBuffs;
  buffs.insert(buffs.end(), bought.begin(), bought.end());
  return buffs;
}

const EventPendingMilestoneRewardData* BossHuntEventModel::milestone(std::string_view rewardHash) const {
  const auto& pending = UserState.PendingRewards.MilestoneRewards;
  const auto found = std::ranges::find_if(pending, [&](auto& one) { return one.RewardHash == rewardHash; });
  return found == pending.end() ? nullptr : &*found;
}

EventListModel::EventListModel(MessageDispatcher& news, const ServerClock& clock,
                               const backend::UserService& users)
    : m_clock(clock), m_users(users) {
  const auto follow = [this](auto& event, auto update) {
    m_subscriptions.push_back(event.connect([this, update](const auto& data) {
      std::invoke(update, this, data);
      OnChanged();
    }));
  };
  follow(news.Events, &EventListModel::replaceEvents);
  follow(news.EventUserState, &EventListModel::updateParticipation);
  follow(news.EventMetaData, &EventListModel::updateParticipantCounts);
  follow(news.EventLeaderboardState, &EventListModel::updateLeaderboards);
  follow(news.EventProgressEventID, &EventListModel::setCurrentHunt);
}

void EventListModel::replaceEvents(const EventListData& data) {
  m_events.clear();
  m_eventsToCollect.clear();
  for (const BossHuntEventData& event : data.BossHuntEvents) {
    // Skip other types of events: this version of the game does not know them.
    if (event.EventType != EventType::BossHunt) continue;
    m_events.push_back(std::make_shared<BossHuntEventModel>(
        BossHuntEventModel{.Data = event,
                           .StartTime = ServerAuthoritativeTimer::CreateOrUpdate(m_clock, event.StartTime),
                           .EndTime = ServerAuthoritativeTimer::CreateOrUpdate(m_clock, event.EndTime)}));
  }
}

void EventListModel::clearEvents() {
  replaceEvents({});
  m_currentBossHuntId = 0;
}

void EventListModel::updateParticipation(const std::vector<EventUserStateData>& states) {
  for (const auto& state : states) {
    if (const Hunt event = GetEvent(state.EventID)) event->UserState = state;
  }
  m_eventsToCollect.clear();
  std::ranges::copy_if(m_events, std::back_inserter(m_eventsToCollect), [](auto& event) {
    return event->hasEnded() && event->UserState.State == EventParticipationState::Participated;
  });
}

void EventListModel::updateParticipantCounts(const std::vector<EventMetaData>& all) {
  for (const auto& data : all) {
    if (const Hunt event = GetEvent(data.EventID)) event->ParticipantCount = data.ParticipantCount;
  }
}

void EventListModel::updateLeaderboards(const std::vector<EventLeaderboardData>& all) {
  const auto* user = m_users.CurrentUser();
  for (const auto& data : all) {
    const Hunt event = GetEvent(data.EventID);
    if (!event) continue;
    auto& board = event->LeaderboardState;
    board.Entries = data.Entries;
    board.SubPartition = data.SubPartition;
    for (const auto& entry : data.Entries) {
      if (user && entry.TrivaneId == user->TrivaneID) board.UserEntry = entry;
    }
  }
}

EventListModel::Hunt EventListModel::GetEvent(int eventId) const {
  const auto found =
      std::ranges::find_if(m_events, [=](auto& event) { return event->Data.EventID == eventId; });
  return found == m_events.end() ? nullptr : *found;
}

EventListModel::Hunt EventListModel::GetActiveEvent() const {
  const auto found = std::ranges::find_if(m_events, [](auto& event) { return event->isRunning(); });
  return found == m_events.end() ? nullptr : *found;
}

namespace {
// Returns the event with the earliest `time` (its start or its end) among those that `fits` accepts.
template <class Fits>
EventListModel::Hunt first(const std::vector<EventListModel::Hunt>& events, Fits fits,
                           std::optional<ServerAuthoritativeTimer> BossHuntEventModel::*time) {
  EventListModel::Hunt first;
  for (const auto& event : events) {
    if (fits(*event) && (!first || (*event).*time < (*first).*time)) first = event;
  }
  return first;
}
}  // namespace

EventListModel::Hunt EventListModel::GetNextValidEvent() const {
  return first(m_events, std::mem_fn(&BossHuntEventModel::isComing), &BossHuntEventModel::StartTime);
}

EventListModel::Hunt EventListModel::GetEventFinishingNext() const {
  return first(m_events, std::mem_fn(&BossHuntEventModel::isRunning), &BossHuntEventModel::EndTime);
}
}  // namespace online
