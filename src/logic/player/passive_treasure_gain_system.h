#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// What is earned while nobody plays, the server tells at each login. So whoever comes back after a while logs
// in again.
class PassiveTreasureGainSystem : public Component {
  void enabled() override;
  void onPaused(bool);
  void onFocused(bool);
  Routine<> comeBack();

  RoutineHandle m_comesBack;
  int64_t m_left = 0;  // when the player put the game away; 0: he has not
};
}  // namespace GameLogic
