#include "logic/commands/boss_train.h"

#include "logic/dungeon/active_dungeon.h"
#include "logic/dungeon/districts.h"
#include "logic/events/gameplay_events.h"
#include "logic/game_state.h"

namespace GameLogic {
void CmdStartBossTrain(int numCharges) {
  Progress& progress = player().progress;
  if (progress.BossTrain.Active) return;
  const int here = progress.getCurrentFloor();
  const auto room = activeRoom();
  const int from = room && room->MainBossSummoned ? here + 1 : here;
  const int next =
      DoesDistrictHaveABoss(player(), from) ? from : from + GetNextBossDistrictNumber(player(), from);
  progress.BossTrain = {.Active = true,
                        .ActivationFloor = here,
                        .ChargesRemaining = numCharges,
                        .ChargesTotal = numCharges,
                        .PendingJumpToFloorWithBoss = next};
  gameplayEvents().BossTrainStarted(numCharges);
}

void CmdEndBossTrain() {
  auto& train = player().progress.BossTrain;
  if (!train.Active) return;
  train.Active = false;
  gameplayEvents().BossTrainEnded(train.ChargesTotal, train.NumBossFloorsCompleted);
}
}  // namespace GameLogic
