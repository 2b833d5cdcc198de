#pragma once
#include <memory>
#include <string>

#include "engine/scene/ref.h"
#include "logic/dungeon/room.h"
#include "logic/gameplay/gameplay_state.h"

namespace data {
struct MapData;
}

namespace GameLogic {
// A run through one district.
class ActiveDungeon : public Referable {
 public:
  int Floor = 0;                                // the district's number
  const data::MapData* DistrictData = nullptr;  // who defends it
  std::string DungeonId;
  std::shared_ptr<Room> ActiveRoom;
  GameplayState CurrentGameplayState{}, PreviousGameplayState{};
  int BossesKilled = 0;

  int GetNumberOfEnemiesKilledToProgress() const;
  int getRemainingMinionKillsUntilFloorCompletion() const;
  bool isBossFloor() const;
  bool isTutorialDungeon() const { return DungeonId == "T1"; }
  bool IsDead() const;                            // nobody of the player's squad lives
  bool roomCompletionConditionSatisfied() const;  // won or lost
};
}  // namespace GameLogic
