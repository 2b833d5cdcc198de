#include "fight/commands/boss_train.h"

#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/flow_events.h"
#include "player/commands/execute.h"
#include "player/commands/save.h"
#include "player/events/gameplay_events.h"
#include "player/game_state.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/district_utils.h"

namespace GameLogic {
namespace {
int firstBossDistrictFrom(int district) {
  return DistrictUtils::DoesDistrictHaveABoss(player(), district)
             ? district
             : district + DistrictUtils::GetNextBossDistrictNumber(player(), district);
}

void skipToDistrict(int district) {
  Progress& progress = player().progress;
  progress.LastCompletedDistrict = district - 1;
  progress.MinionsKilledSinceLastRoomCompletion = 0;
  while (PrestigeUtils::UpgradeDistrictMilestone(player())) {
  }
  activeRun()->setDistrict(district);
  execute(CmdSavePlayerDataToOnlineStorage());  // the server must know the new district to grant its rewards
  flowEvents().FloorProgression();
}
}  // namespace

void CmdStartBossTrain(int numCharges) {
  Progress& progress = player().progress;
  if (progress.BossTrain.Active) return;
  const int here = progress.getCurrentFloor();
  progress.BossTrain = {.Active = true,
                        .ActivationFloor = here,
                        .ChargesRemaining = numCharges,
                        .ChargesTotal = numCharges,
                        .PendingJumpToFloorWithBoss = firstBossDistrictFrom(isBossFight() ? here + 1 : here)};
  gameplayEvents().BossTrainStarted(numCharges);
}

void CmdEndBossTrain() {
  auto& train = player().progress.BossTrain;
  if (!train.Active) return;
  train.Active = false;
  gameplayEvents().BossTrainEnded(train.ChargesTotal, train.NumBossFloorsCompleted);
}

bool isNextTrainBossDue() {
  return player().progress.BossTrain.Active && !isBossFight() && !activeRun()->isTutorialDungeon();
}

Routine<> CmdSkipToNextBossFight() {
  const int boss = player().progress.BossTrain.PendingJumpToFloorWithBoss;
  if (activeRun()->Floor != boss) skipToDistrict(boss);
  co_await CmdStartBossFight(BossSummonMethod::BossTrain);
}

void CmdCountBossOfTrain() {
  auto& train = player().progress.BossTrain;
  const int here = activeRun()->Floor;
  if (!train.Active || here != train.PendingJumpToFloorWithBoss) return;
  ++train.NumBossFloorsCompleted;
  train.PendingJumpToFloorWithBoss = firstBossDistrictFrom(here + 1);
  if (--train.ChargesRemaining == 0) CmdEndBossTrain();
}
}  // namespace GameLogic
