#include "logic/player/player.h"

#include "logic/dungeon/active_dungeon.h"

namespace GameLogic {
bool Player::floorCompletionGoalSatisfied(const ActiveDungeon& dungeon) const {
  return dungeon.Floor == LastCompletedDistrict ||
         MinionsKilledSinceLastRoomCompletion >= dungeon.GetNumberOfEnemiesKilledToProgress();
}
}  // namespace GameLogic
