#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// So long ago that the monsters have earned something since; or a clock was set back, and only the server
// knows.
bool isEarningsUpdateDue(int64_t time);

// What is earned while nobody plays, the server tells at each login. So whoever comes back after a while logs
// in again. And whoever's clock was ahead until now begins anew.
class PassiveTreasureGainSystem : public Component {
  void enabled() override;
  void update() override;
  void onPaused(bool);
  void onFocused(bool);
  Routine<> refreshAfterReturn();
  Routine<> restartGame();

  RoutineHandle m_comesBack;
  int64_t m_left = 0;  // when the player put the game away; 0: he has not
  int64_t m_now = 0;   // while he plays, and the server's time is known
};
}  // namespace GameLogic
