#pragma once
#include <set>

#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "player/profile/boss_hunt_event_utils.h"

namespace Service {
// Applies the rules and buffs of the hunt that the player has joined, and takes him out of it when its time
// is over.
class BossHuntSystem : public Component {
 public:
  // Returns the id of an ended hunt whose result the player has not seen, or 0.
  int huntWithUnseenResult() const;
  // Marks this hunt's result as seen. Hold the token while the result is shown: it keeps the player in the
  // hunt.
  [[nodiscard]] Token markResultSeenAndStayInHunt(int huntId);

  void RebuildMilestoneBuffs();

 private:
  void enabled() override;
  void update() override;
  void onGameStateInitialized();
  void onHuntsUpdated() { m_hasNews = true; }
  Routine<> leaveHuntAfterResult();

  std::vector<online::EventBuffData> m_milestoneBuffs;  // the last known buffs of the player in this hunt
  std::set<int> m_told;
  Switch m_showsResult;
  bool m_hasNews = false;
  RoutineHandle m_ending;
};

// Regularly requests the state of hunts from the server, except between two hunts.
class BossHuntEventRefresher : public Component {
 public:
  static constexpr int64_t REFRESH_INTERVAL_SEC = 30;

  int64_t GetRefreshTimeStamp() const;
  // Requests the state of hunts from the server. Returns false if a request is still running or none is
  // necessary.
  bool Refresh();

 private:
  void enabled() override;
  void EventsChanged();
  static Routine<> RequestEvents();

  GameLogic::Hunt m_activeEvent, m_nextActiveEvent;  // as the server last reported them
  int64_t m_lastRefreshTime = 0;
  RoutineHandle m_refresh;
};
}  // namespace Service
