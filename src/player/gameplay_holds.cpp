#include "player/gameplay_holds.h"

namespace GameLogic {
GameplayHolds& gameplayHolds() {
  static GameplayHolds gameplayHolds;
  return gameplayHolds;
}
}  // namespace GameLogic
