#include "fight/commands/gameplay.h"

#include <algorithm>

#include "engine/loop/trace.h"
#include "engine/screens/controls.h"
#include "engine/system/log.h"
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
#include "fight/skills/skill_system.h"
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
  const bool bossComes = run.CurrentGameplayState == BOSS_START || run.CurrentGameplayState == BOSS_FIGHT;
  for (auto& character : allCharacters()) {
    if (!character) continue;
    CmdInterruptCharacter(*character, false);
    if (bossComes) Binder::NewSkillSystem->processor().StopCharacterSkills(*character, false);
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

namespace {
void reportCompleted(const ActiveDungeon& run) {
  trace("RoomCompleted", {{"how", nameOf(run.ActiveRoom->EndCondition)}, {"floor", run.Floor}});
  gameplayEvents().RoomCompleted(run.ActiveRoom.get());
}
}  // namespace

void CmdForfeitBoss() {
  if (!canForfeitBoss()) return;
  checkClickedButtonSpends("gives a boss up");
  player().settings.AutoSummonBosses = false;
  const auto room = activeRoom();
  room->CompletionTriggered = true;  // the boss could still fall before the district is loaded again
  room->EndCondition = RoomEndCondition::BOSS_FORFEIT;
  reportCompleted(*activeRun());
}

Routine<> CmdStartBossFight(BossSummonMethod method) {
  const auto run = activeRun();
  if (!run || !run->ActiveRoom || run->ActiveRoom->MainBossSummoned) co_return;
  if (run->BossId.empty()) co_return logError("Trying to start a boss fight without a boss id");
  run->ActiveRoom->MainBossSummoned = true;
  run->ActiveRoom->BossSummonedWith = method;
  run->SecondChanceUsed = false;
  run->NumberOfPaidRevivesUsed = run->NumberOfRevivesUsed = 0;
  const auto monster = activeMonster();
  if (monster) Binder::NewSkillSystem->processor().StopCharacterSkills(*monster, false);
  if (method == BossSummonMethod::Frenzy) {
    Binder::CharacterSpawningSystem->summonActiveRoomBoss();
  } else {
    // The reset would let a dead monster fight without health.
    if (monster && !monster->IsDead) monster->resetDynamicRuntimeData();
    CmdChangeGameplayState(GameplayState::BOSS_START);
  }
}

namespace {
// If the squad's active monster lives, the remaining defenders die; otherwise they stay.
Routine<> endBossFight(Ref<ActiveDungeon> run) {
  CmdChangeGameplayState(GameplayState::ROOM_COMPLETION);
  for (auto& character : Binder::GameState.PersistentCharacters) {
    if (character) CmdInterruptCharacter(*character, true);
  }
  destroyAllProjectiles(*run->ActiveRoom);
  for (auto& box : run->ActiveRoom->ActiveDungeonBoosts) box->flagForOffscreenDestroy();
  co_await until([] { return !Binder::DeathSystem->ProcessingQueuedEvents(); });
  if (!run) co_return;
  if (const auto monster = activeMonster(); monster && !monster->IsDead) {
    Binder::DeathSystem->killAllNonPersistentCharacters(false, false);
    run->NumberOfPaidRevivesUsed = run->NumberOfRevivesUsed = 0;
  }
  player().progress.LastBossEncounterFailed = run->ActiveRoom->EndCondition == RoomEndCondition::FAIL;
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
  const auto run = activeRun();
  const auto room = activeRoom();
  room->CompletionTriggered = true;
  room->EndCondition = end;
  const bool isWon =
      end == RoomEndCondition::NORMAL_COMPLETION || end == RoomEndCondition::BERSERK_COMPLETION;
  if (end == RoomEndCondition::BERSERK_COMPLETION) {
    player().progress.LastBossEncounterFailed = false;
  } else if (room->MainBossSummoned) {
    co_await endBossFight(run);
  }
  if (isWon && room->MainBossSummoned && !run->isTutorialDungeon()) {
    // Wait, so that the player sees the boss fall before he gets its chest.
    co_await until([] { return Binder::DeathSystem->allQueuedCharactersDestroyed(); });
    if (Binder::LootSystem) Binder::LootSystem->awardBossRewards(*run);
    CmdCountBossOfTrain();
  }
  if (isWon) recordCompletedDistrict(*run);
  reportCompleted(*run);
}
}  // namespace GameLogic
