#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Whether enough time has passed since `time` for new offline earnings.
bool isEarningsUpdateDue(int64_t time);

// Gets the offline earnings when the player comes back after a while.
class PassiveTreasureGainSystem : public Component {
  void enabled() override;
  void update() override;
  void onPaused(bool);
  void onFocused(bool);
  Routine<> logInAgainForEarnings();
  Routine<> saveAndRestartGame();

  // `m_login` runs logInAgainForEarnings(), and `m_restart` runs saveAndRestartGame().
  RoutineHandle m_login, m_restart;
  int64_t m_leftAt = 0;          // the server time at which the player last left the app; 0: not yet
  int64_t m_lastServerTime = 0;  // server time at the last update; 0: no update yet
};
}  // namespace GameLogic
