#pragma once
#include <map>
#include <set>

#include "engine/scene/routine.h"
#include "online/platform/leaderboard_service.h"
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
  int64_t StartTime = 0, EndTime = 0;  // seconds since 1970; 0 if not given
  Json Data;                           // what the event is about
  FreeText Hash;                       // the server's, of all of it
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

// Events that the platform announces for a while. Those that have been fetched are kept over restarts, and
// fetched anew only when the server has changed them. They go when another player plays.
class LimitedTimeEventService : public Referable {
 public:
  using Events = std::vector<LimitedTimeEvent>;
  explicit LimitedTimeEventService(TrivaneManager&);

  const std::map<int, LimitedTimeEvent>& CurrentEvents() const { return m_events; }
  // Brings these events as they are now. Forced, it fetches all of them.
  online::AsyncOperation<Events> RefreshEvents(const std::vector<int>& ids, bool force = false);
  online::AsyncOperation<Events> RefreshInboxEvents(bool force = false);  // those that messages lead to

  // Forgets those that ended so many days ago. False while nobody knows what time it is.
  bool PurgeAllExpiredEvents(int withDaysGrace, const std::set<int>& excluded = {});
  void PurgeEvents(const std::vector<int>& ids);

  // These fail at once if nobody is logged in.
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
