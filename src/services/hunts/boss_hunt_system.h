#pragma once
#include <set>

#include "engine/scene/component.h"
#include "engine/system/token.h"

namespace Service {
// Makes a hunt of the profile that is played: its rules hold, the cards of its milestones strengthen the
// squad, and when it is over the player is told how he did and led home.
class BossHuntSystem : public Component {
 public:
  // ---- for the screen that tells how a hunt has ended: once, and if the spoils are refused, again after the
  // next start
  int huntToReport() const;       // 0: none
  [[nodiscard]] Token tell(int);  // the way home waits until this is given back

  void RebuildMilestoneBuffs();

 private:
  void enabled() override;
  void update() override;
  void onGameStateInitialized();
  void onNews() { m_hasNews = true; }
  Routine<> endHunt();

  std::set<int> m_told;
  Switch m_tells;
  bool m_hasNews = false;
  RoutineHandle m_ending;
};

// Asks the server how hunts go: more often while the player is in one, and not while nobody can be.
class BossHuntEventRefresher : public Component {
 public:
  static constexpr int64_t REFRESH_INTERVAL_SEC = 30;

  int64_t GetRefreshTimeStamp() const;
  bool Refresh();  // false if it is no use now

 private:
  static Routine<> RequestEvents();
  int64_t m_lastRefreshTime = 0;
  RoutineHandle m_refresh;
};
}  // namespace Service
