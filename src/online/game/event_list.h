#pragma once
#include <memory>

#include "online/game/news.h"
#include "online/platform/user_service.h"
#include "online/server_authoritative_timer.h"

namespace online {
// The rows that the server sent last, and the player's own.
struct EventLeaderboard {
  std::vector<EventLeaderboardEntryData> Entries;
  std::optional<int> SubPartition;
  EventLeaderboardEntryData UserEntry;  // stays when a later list leaves the player out
};

// A boss hunt and the player's part in it. All there is to know arrives piece by piece.
struct BossHuntEvent {
  BossHuntEventData Data;
  std::optional<ServerAuthoritativeTimer> StartTime, EndTime;
  int ParticipantCount = 0;
  EventUserStateData UserState;
  EventLeaderboard LeaderboardState;

  bool isComing() const { return StartTime && !StartTime->IsExpired() && !hasEnded(); }
  bool isRunning() const { return StartTime && StartTime->IsExpired() && EndTime && !EndTime->IsExpired(); }
  bool hasEnded() const { return EndTime && EndTime->IsExpired(); }
  const EventRewardTierData* rewardFor(int rank) const;  // none if the rank earns nothing
  std::string GetTopReward() const;  // that of the smallest rank, by its id; empty if there is none
  std::vector<EventBuffData> allBuffs() const;  // from milestones, then from the vendor
  // The milestone that an unclaimed reward stands for.
  const EventPendingMilestoneRewardData* milestone(std::string_view rewardHash) const;
};

// The live events that the server has announced. Each announcement makes them anew: whoever keeps an event
// for longer keeps an old one.
class EventListModel {
 public:
  using Hunt = std::shared_ptr<BossHuntEvent>;
  Event<> OnChanged;

  EventListModel(News&, const ServerClock&, const backend::UserService&);

  const std::vector<Hunt>& Events() const { return m_events; }
  // Ended, and the player has taken part; as of the last news of the player's state.
  const std::vector<Hunt>& EventsToCollect() const { return m_eventsToCollect; }
  int CurrentBossHuntID() const { return m_currentBossHuntId; }  // whose profile is played; 0: the story's
  void forget();                                                 // another account plays

  // Each of these may find none.
  Hunt GetEvent(int eventId) const;
  Hunt GetActiveEvent() const;         // the first in the list that is running
  Hunt GetNextValidEvent() const;      // starts next
  Hunt GetEventFinishingNext() const;  // ends next

 private:
  void replace(const EventListData&);
  void updateParticipation(const std::vector<EventUserStateData>&);
  void updateMetadata(const std::vector<EventMetaData>&);
  void updateLeaderboards(const std::vector<EventLeaderboardData>&);
  void updateGameProgress(int eventId) { m_currentBossHuntId = eventId; }

  const ServerClock& m_clock;
  const backend::UserService& m_users;
  std::vector<Hunt> m_events, m_eventsToCollect;
  int m_currentBossHuntId = 0;
  std::vector<Subscription> m_subscriptions;
};
}  // namespace online
