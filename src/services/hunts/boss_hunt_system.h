#pragma once
#include <set>

#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace Service {
// Applies the rules of the hunt that the player is in, and the buffs that he has won or bought in this hunt.
// When the hunt is over, waits until he has seen his result, and then brings him back to the story.
class BossHuntSystem : public Component {
 public:
  // Returns the id of an ended hunt whose result the player has not seen, or 0. If the server has refused the
  // hunt's prizes, the result is shown once more after the next start of the game.
  int huntWithUnseenResult() const;
  // Marks this hunt's result as seen. Hold the token while the result is shown: it keeps the player in the
  // hunt.
  [[nodiscard]] Token markResultSeen(int);

  void RebuildMilestoneBuffs();

 private:
  void enabled() override;
  void update() override;
  void onGameStateInitialized();
  void onHuntsUpdated() { m_hasNews = true; }
  Routine<> endHunt();

  std::set<int> m_told;
  Switch m_showsResult;
  bool m_hasNews = false;
  RoutineHandle m_ending;
};

// Asks the server for the state of hunts: at most every 30 s while the player is in one, else at most every
// minute. While no hunt runs and the game knows when the next one begins, it does not ask.
class BossHuntEventRefresher : public Component {
 public:
  static constexpr int64_t REFRESH_INTERVAL_SEC = 30;

  int64_t GetRefreshTimeStamp() const;
  // Requests the state of hunts from the server. Does nothing and returns false while the last request is
  // still running, or while no hunt runs and the start of the next one is known.
  bool Refresh();

 private:
  static Routine<> RequestEvents();
  int64_t m_lastRefreshTime = 0;
  RoutineHandle m_refresh;
};
}  // namespace Service
