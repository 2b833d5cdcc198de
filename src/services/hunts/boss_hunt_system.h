#pragma once
#include <set>

#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace Service {
// Applies the rules of the player's hunt, and takes him out when it is over.
class BossHuntSystem : public Component {
 public:
  // Returns the id of an ended hunt whose result the player has not seen, or 0.
  int huntWithUnseenResult() const;
  // Marks this hunt's result as seen. Hold the token while the result is shown.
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

// Regularly requests the state of hunts from the server.
class BossHuntEventRefresher : public Component {
 public:
  static constexpr int64_t REFRESH_INTERVAL_SEC = 30;

  int64_t GetRefreshTimeStamp() const;
  // Requests the state of hunts; returns false if that is not necessary now.
  bool Refresh();

 private:
  static Routine<> RequestEvents();
  int64_t m_lastRefreshTime = 0;
  RoutineHandle m_refresh;
};
}  // namespace Service
