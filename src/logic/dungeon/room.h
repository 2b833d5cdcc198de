#pragma once
#include <vector>

#include "engine/fields/fields.h"
#include "engine/scene/ref.h"

namespace GameLogic {
class CharacterInstance;

ENUM(RoomEndCondition, NORMAL_COMPLETION, FAIL, BERSERK_COMPLETION, BOSS_FORFEIT)
ENUM(BossSummonMethod, UNSPECIFIED, Player, Frenzy, BossTrain, AutoSummonCompletedBossesToggle, WildBoss)

// The stretch of city where a run is, and everybody in it.
class Room : public Referable {
 public:
  std::vector<Ref<CharacterInstance>> ActiveCharacters;  // in the order in which they came; the dead, too
  bool MainBossSummoned = false;
  BossSummonMethod BossSummonedWith{};
  bool CompletionTriggered = false;  // won or lost: nobody else comes
  RoomEndCondition EndCondition = RoomEndCondition::FAIL;

  int numberOfBossesAlive() const;
};
}  // namespace GameLogic
