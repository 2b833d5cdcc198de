#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Whether `since`, in server time, is so long ago that the game should request new offline earnings. Also
// true if `since` lies far in the future, because the server's clock has been set back.
bool isEarningsUpdateDue(int64_t since);

// Logs in again when the player comes back after a while: only a login's answer has the offline earnings.
class PassiveTreasureGainSystem : public Component {
  void enabled() override;
  void update() override;
  void onPaused(bool);
  void recordTimeOfFocusLoss(bool isFocused);
  Routine<> logInAgainForEarnings();
  Routine<> saveAndRestartGame();

  // `m_login` runs logInAgainForEarnings(), and `m_restart` runs saveAndRestartGame().
  RoutineHandle m_login, m_restart;
  // When the app last lost the focus or went into the background, in server time; 0: not since the start.
  int64_t m_leftAt = 0;
  int64_t m_lastServerTime = 0;  // server time at the last update; 0: no update yet
};
}  // namespace GameLogic
