#pragma once
#include <vector>

#include "engine/scene/ref.h"

namespace GameLogic {
class ActiveDungeon;
class CharacterInstance;

// The player's profile.
class Player : public Referable {
 public:
  std::vector<Ref<CharacterInstance>> CharacterInstances;  // the squad that fights
  int LastCompletedDistrict = -1;
  int MinionsKilledSinceLastRoomCompletion = 0;
  bool AutoSummonBosses = false;  // the player's wish
  bool BerserkActive = false;

  bool floorCompletionGoalSatisfied(const ActiveDungeon&) const;  // enough defenders have fallen
};
}  // namespace GameLogic
