#include "fight/commands/gameplay.h"

#include <algorithm>

#include "engine/loop/trace.h"
#include "engine/screens/controls.h"
#include "engine/system/log.h"
#include "fight/buffs/buff_system.h"
#include "fight/combat/character_spawning_system.h"
#include "fight/combat/death_system.h"
#include "fight/combat/projectile.h"
#include "fight/commands/boss_train.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/dungeon_boost.h"
#include "fight/dungeon/queries.h"
#include "fight/loot/loot_system.h"
#include "fight/phases/time_system.h"
#include "online/records/profile.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/events/gameplay_events.h"
#include "player/gameplay_holds.h"
#include "player/profile/player.h"

namespace GameLogic {
namespace {
// Stops the attacks and teleports of all characters. When a boss comes, also stops their skills.
void interruptAll(const ActiveDungeon& run) {
  using enum GameplayState;
  for (auto& character : allCharacters()) {
    const bool bossComes = run.CurrentGameplayState == BOSS_START || run.CurrentGameplayState == BOSS_FIGHT;
    if (character) CmdInterruptCharacter(*character, bossComes);
  }
}

void enterState(ActiveDungeon& run, GameplayState next) {
  run.PreviousGameplayState = run.CurrentGameplayState;
  run.CurrentGameplayState = next;
  trace("GameplayState", {{"name", nameOf(next)}});
  interruptAll(run);
  gameplayEvents().GameplayStateChanged(run.PreviousGameplayState, next);
}

// Returns `next`. If that is ACTION but holdFight() prevents a fight, returns WAITING and sets `isFightDue`.
GameplayState delayFightIfHeld(GameplayState next) {
  GameplayHolds& holds = gameplayHolds();
  holds.isFightDue = next == GameplayState::ACTION && holds.fight.on();
  return holds.isFightDue ? GameplayState::WAITING : next;
}
}  // namespace

void CmdChangeGameplayState(GameplayState next) {
  const auto run = activeRun();
  if (!run) return;
  next = delayFightIfHeld(next);
  gameplayEvents().GameplayStateChangeStarted(run->CurrentGameplayState, next);
  enterState(*run, next);
}

Routine<> CmdChangeGameplayState(GameplayState next, double delay) {
  const auto run = activeRun();
  if (!run) co_return;
  gameplayEvents().GameplayStateChangeStarted(run->CurrentGameplayState, delayFightIfHeld(next));
  co_await unscaledSeconds(delay);
  if (run) enterState(*run, delayFightIfHeld(next));
}

Token holdFight() {
  const auto isIn = [](GameplayState state) {
    return activeRun() && activeRun()->CurrentGameplayState == state;
  };
  const auto hold = std::make_shared<Token>(gameplayHolds().fight.hold());
  if (isIn(GameplayState::ACTION)) CmdChangeGameplayState(GameplayState::ACTION);
  return Token([hold, isIn] {
    hold->release();
    GameplayHolds& holds = gameplayHolds();
    if (!holds.fight.on() && std::exchange(holds.isFightDue, false) && isIn(GameplayState::WAITING))
      CmdChangeGameplayState(GameplayState::ACTION);
  });
}

bool isFightHeld() { return gameplayHolds().fight.on(); }

void CmdPause() { Binder::TimeSystem->togglePause(); }

bool canCallBoss() {
  const auto run = activeRun();
  const auto room = activeRoom();
  if (!run || !room || room->MainBossSummoned || room->CompletionTriggered) return false;
  const auto state = run->CurrentGameplayState;
  const auto monster = activeMonster();
  return run->canManuallySummonFloorBoss() && !player().squad.BerserkActive && monster && !monster->IsDead &&
         (state == GameplayState::ACTION || state == GameplayState::WAITING);
}

bool canForfeitBoss() {
  const auto room = activeRoom();
  return room && room->MainBossSummoned && room->numberOfBossesAlive() > 0 && !room->CompletionTriggered &&
         !player().squad.BerserkActive && activeRun()->CurrentGameplayState == GameplayState::ACTION;
}

void CmdForfeitBoss() {
  if (!canForfeitBoss()) return;
  checkClickedButtonSpends("gives a boss up");
  player().settings.AutoSummonBosses = false;
  execute(CmdCompleteRoom(RoomEndCondition::BOSS_FORFEIT));
}

Routine<> CmdStartBossFight(BossSummonMethod method) {
  const auto run = activeRun();
  if (!run || !run->ActiveRoom || run->ActiveRoom->MainBossSummoned) co_return;
  if (run->BossId.empty()) co_return logError("Trying to start a boss fight without a boss id");
  run->ActiveRoom->MainBossSummoned = true;
  run->ActiveRoom->BossSummonedWith = method;
  run->SecondChanceUsed = false;
  run->NumberOfPaidRevivesUsed = run->NumberOfRevivesUsed = 0;
  if (method == BossSummonMethod::Frenzy) {
    Binder::CharacterSpawningSystem->summonActiveRoomBoss();
  } else {
    if (const auto monster = activeMonster()) Binder::BuffSystem->endNegativeBuffsForCharacter(*monster);
    CmdChangeGameplayState(GameplayState::BOSS_START);
  }
}

namespace {
// After a victory the remaining defenders die; otherwise they stay.
void endBossFight(ActiveDungeon& run, bool isWon) {
  CmdChangeGameplayState(GameplayState::ROOM_COMPLETION);
  for (auto& character : Binder::GameState.PersistentCharacters) {
    if (character) CmdInterruptCharacter(*character, true);
  }
  destroyAllProjectiles(*run.ActiveRoom);
  for (auto& box : run.ActiveRoom->ActiveDungeonBoosts) box->flagForOffscreenDestroy();
  player().progress.LastBossEncounterFailed = run.ActiveRoom->EndCondition == RoomEndCondition::FAIL;
  if (!isWon) return;
  run.NumberOfPaidRevivesUsed = run.NumberOfRevivesUsed = 0;
  Binder::DeathSystem->killAllNonPersistentCharacters(false, false);
}

void recordCompletedDistrict(const ActiveDungeon& run) {
  Progress& progress = player().progress;
  // After the last district, count only the one before it as completed, so that the player plays the last one
  // again.
  progress.LastCompletedDistrict = std::min(run.Floor, online::maxDistrict - 2);
  progress.MinionsKilledSinceLastRoomCompletion = 0;
  if (!player().IsInBossHunt()) progress.recordReachedDistrict(progress.getCurrentFloor());
}
}  // namespace

Routine<> CmdCompleteRoom(RoomEndCondition end) {
  co_await until([] { return !Binder::DeathSystem->ProcessingQueuedEvents(); });
  const auto run = activeRun();
  const auto room = activeRoom();
  room->CompletionTriggered = true;
  room->EndCondition = end;
  const bool isWon =
      end == RoomEndCondition::NORMAL_COMPLETION || end == RoomEndCondition::BERSERK_COMPLETION;
  if (end == RoomEndCondition::BERSERK_COMPLETION) {
    player().progress.LastBossEncounterFailed = false;
  } else if (room->MainBossSummoned) {
    endBossFight(*run, isWon);
  }
  if (isWon && room->MainBossSummoned && !run->isTutorialDungeon()) {
    // Wait, so that the player sees the boss fall before he gets its treasure.
    co_await until([] { return Binder::DeathSystem->allQueuedCharactersDestroyed(); });
    if (Binder::LootSystem) Binder::LootSystem->awardBossRewards(*run);
    CmdCountBossOfTrain();
  }
  if (isWon) recordCompletedDistrict(*run);
  trace("RoomCompleted", {{"how", nameOf(end)}, {"floor", run->Floor}});
  gameplayEvents().RoomCompleted(room);
  co_return;
}
}  // namespace GameLogic
