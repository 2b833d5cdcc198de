#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Whether so much time has passed since `time` that the monsters have earned something. Also true if `time`
// lies as far in the future: then a clock has been set back, and only the server knows the truth.
bool isEarningsUpdateDue(int64_t time);

// Gets offline earnings when the player comes back to the app after a while. Only the answer to a login has
// them, so it logs in again. It also restarts the game if the server's clock has been set back.
class PassiveTreasureGainSystem : public Component {
  void enabled() override;
  void update() override;
  void onPaused(bool);
  void onFocused(bool);
  Routine<> refreshAfterReturn();
  Routine<> restartGame();

  RoutineHandle m_returning;
  int64_t m_leftAt = 0;          // when the app last went into the background, in server time; 0: not yet
  int64_t m_lastServerTime = 0;  // server time at the last update; 0: not known yet
};
}  // namespace GameLogic
