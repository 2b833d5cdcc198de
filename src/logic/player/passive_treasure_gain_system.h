#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Whether the monsters have earned something since `time`, because enough time has passed. Also true if
// `time` lies as far in the future: then a clock has been set back, and only the server knows the right time.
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
  // When the app last lost the focus or went into the background, in server time; 0: not since the start.
  int64_t m_leftAt = 0;
  int64_t m_lastServerTime = 0;  // the server time that the last update read; 0: none yet
};
}  // namespace GameLogic
