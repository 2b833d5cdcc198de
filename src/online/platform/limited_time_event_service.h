#pragma once
#include <map>
#include <set>

#include "engine/scene/routine.h"
#include "online/platform/deprecated_leaderboard_service.h"
#include "online/platform/reward_service.h"

namespace backend {
struct LimitedTimeEvent {
  ENUM_MEMBER(LTEType, Unknown, AllianceEvent = 257, UserEvent)
  struct LTELeaderboard {
    int ID = 0;
    FreeText Name;
    FIELDS(ID, Name)
  };

  int ID = 0;
  LTEType Type{};
  int64_t StartTime = 0, EndTime = 0;  // seconds since 1970; 0: unknown
  Json Data;                           // the event's `data` object as the server has sent it; not parsed here
  FreeText Hash;                       // changes whenever the server changes the event
  std::vector<LTELeaderboard> Leaderboards;
  std::vector<Reward> Rewards;
  FIELDS(ID, Type, StartTime, EndTime, Hash, Leaderboards, Rewards)

  Json GenerateDataTree() const;
};
std::optional<LimitedTimeEvent> readLimitedTimeEvent(const Json&);

struct RankedRewardResult {
  int64_t Score = 0, Rank = 0;
  std::optional<int> Partition;
  FreeText ScoreMetaData;
  backend::Reward Reward;
  RequestStatus Error;
  FIELDS(Score, Rank, Partition, ScoreMetaData, Reward, Error)
};

// Events that the backend platform runs for a limited time. Nothing in the game uses this class yet.
class LimitedTimeEventService : public Referable {
 public:
  using Events = std::vector<LimitedTimeEvent>;
  explicit LimitedTimeEventService(TrivaneManager&);

  const std::map<int, LimitedTimeEvent>& CurrentEvents() const { return m_events; }
  // Returns the current state of these events. Unless `force` is true, only downloads new and changed ones.
  online::AsyncOperation<Events> RefreshEvents(const std::vector<int>& ids, bool force = false);
  // Updates all events that messages of MessagingService mention. With `force`, also downloads unchanged
  // ones.
  online::AsyncOperation<Events> RefreshInboxEvents(bool force = false);

  // Removes events that ended more than `withDaysGrace` days ago. Returns false if the server's time is not
  // reliable.
  bool PurgeAllExpiredEvents(int withDaysGrace, const std::set<int>& excluded = {});
  void PurgeEvents(const std::vector<int>& ids);

  // Sends the player's score in an event, with any text as `metadata`. Fails at once if nobody is logged in.
  online::AsyncOperation<LeaderboardSubmitResult> SubmitScoreForEvent(const LimitedTimeEvent&, int64_t score,
                                                                      const std::string& metadata = {});
  online::AsyncOperation<RankedRewardResult> GetRankedRewardData(const LimitedTimeEvent&);

 private:
  Routine<> refresh(online::AsyncOperation<Events>, std::vector<int> ids, bool force);
  void LoadEventsFromDisc();
  void StoreEventsOnDisc() const;

  TrivaneManager& m_manager;
  std::map<int, LimitedTimeEvent> m_events;
  Subscription m_onPlayerChanged;
};
}  // namespace backend
