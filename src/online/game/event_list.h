#pragma once
#include <memory>

#include "online/game/message_dispatcher.h"
#include "online/platform/user_service.h"
#include "online/server_authoritative_timer.h"

namespace online {
// The leaderboard of a hunt: the entries that the server sent last, and the player's own entry.
struct EventLeaderboardModel {
  std::vector<EventLeaderboardEntryData> Entries;
  std::optional<int> SubPartition;
  EventLeaderboardEntryData UserEntry;  // the player's own entry; kept when a newer list does not contain it
};

// A boss hunt, and what the player has reached in it. Fields can be empty: the server sends them in several
// packets.
struct BossHuntEventModel {
  BossHuntEventData Data;
  std::optional<ServerAuthoritativeTimer> StartTime, EndTime;
  int ParticipantCount = 0;
  EventUserStateData UserState;
  EventLeaderboardModel LeaderboardState;

  bool isComing() const { return StartTime && !StartTime->IsExpired() && !hasEnded(); }
  bool isRunning() const { return StartTime && StartTime->IsExpired() && EndTime && !EndTime->IsExpired(); }
  bool hasEnded() const { return EndTime && EndTime->IsExpired(); }
  // Returns the reward for this rank in the leaderboard, or none.
  const EventRewardTierData* rewardFor(int rank) const;
  // Returns the reward id of the best rank; empty if there is none. Only tests call this.
  std::string GetTopReward() const;
  // Returns the buffs from milestones, then those that the player has bought.
  std::vector<EventBuffData> allBuffs() const;
  // Returns the milestone reward with this hash; null if there is none.
  const EventPendingMilestoneRewardData* milestone(std::string_view rewardHash) const;
};

// The live events that the server has announced. Do not store a `Hunt`: the next announcement replaces it.
class EventListModel {
 public:
  using Hunt = std::shared_ptr<BossHuntEventModel>;
  Event<> OnChanged;

  EventListModel(MessageDispatcher&, const ServerClock&, const backend::UserService&);

  const std::vector<Hunt>& Events() const { return m_events; }
  // Returns the ended events with an unclaimed prize, as the server last reported them.
  const std::vector<Hunt>& EventsToCollect() const { return m_eventsToCollect; }
  // Returns the id of the hunt that the player is in, as the server last reported it; 0 if he is in none.
  int CurrentBossHuntID() const { return m_currentBossHuntId; }
  void clearEvents();  // removes all events, because another account plays

  Hunt GetEvent(int eventId) const;  // null if no event has this id
  Hunt GetActiveEvent() const;       // the first running event in the list, or none
  Hunt GetNextValidEvent() const;    // the next event that will start, or none
  // Returns the running event that ends first, or none. Only tests call this.
  Hunt GetEventFinishingNext() const;

 private:
  void replaceEvents(const EventListData&);
  void updateParticipation(const std::vector<EventUserStateData>&);
  void updateParticipantCounts(const std::vector<EventMetaData>&);
  void updateLeaderboards(const std::vector<EventLeaderboardData>&);
  void setCurrentHunt(int eventId) { m_currentBossHuntId = eventId; }

  const ServerClock& m_clock;
  const backend::UserService& m_users;
  std::vector<Hunt> m_events, m_eventsToCollect;
  int m_currentBossHuntId = 0;
  std::vector<Subscription> m_subscriptions;
};
}  // namespace online
