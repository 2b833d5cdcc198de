#include "fight/phases/gameplay_state_machine.h"

#include "engine/system/log.h"
#include "fight/commands/boss_train.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/events/gameplay_events.h"
#include "player/gameplay_holds.h"
#include "player/profile/player.h"

namespace GameLogic {
namespace {
bool canRunAdvanceAutomatically(const ActiveDungeon& run) {
  return run.ActiveRoom && run.CurrentGameplayState == GameplayState::ACTION &&
         !run.ActiveRoom->CompletionTriggered && !run.isTutorialDungeon();
}

// Whether the boss has to come now without a tap of the player.
bool isBossAutoSummonDue(const ActiveDungeon& run) {
  return run.canManuallySummonFloorBoss() && !run.ActiveRoom->MainBossSummoned && run.isBossUncalled() &&
         !gameplayHolds().bossMustWait.on();
}

RoomEndCondition endCondition(const ActiveDungeon& run, const Player& player) {
  if (run.IsDead()) return RoomEndCondition::FAIL;
  return player.squad.BerserkActive ? RoomEndCondition::BERSERK_COMPLETION
                                    : RoomEndCondition::NORMAL_COMPLETION;
}
}  // namespace

void GameplayStateMachine::created() {
  for (auto& [name, value] : namesOf(GameplayState{})) {
    const auto state = static_cast<GameplayState>(value);
    if (state != GameplayState::UNDETERMINED) m_fsmStates[state] = {.name = std::string(name), .ID = value};
  }
  auto& action = m_fsmStates[GameplayState::ACTION];
  action.enterMethod = [this] { start(m_masterRoutine, callBossesAndEndFights()); };
  action.exitMethod = [this] { m_masterRoutine.stop(); };
}

void GameplayStateMachine::enabled() {
  on(gameplayEvents().GameplayStateChanged, &GameplayStateMachine::onGameplayStateChanged);
}

void GameplayStateMachine::update() { m_fsm.update(static_cast<float>(clock().delta)); }

void GameplayStateMachine::onGameplayStateChanged(GameplayState, GameplayState to) {
  const auto state = m_fsmStates.find(to);
  if (state == m_fsmStates.end()) return logWarning("a run cannot go to the state UNDETERMINED");
  if (!m_fsm.isInState(&state->second)) m_fsm.changeState(state->second);
}

// While the squad fights, calls bosses that are due, and ends the fight when it is won or lost.
Routine<> GameplayStateMachine::callBossesAndEndFights() {
  for (;;) {
    // Wait first: this routine starts while the GameplayState is still changing.
    co_await nextFixedStep();
    const auto run = activeRun();
    const auto player = Binder::GameState.Player;
    if (!run || !player || !canRunAdvanceAutomatically(*run)) continue;
    if (isNextTrainBossDue() && !gameplayHolds().bossMustWait.on() && !gameplayHolds().transition.on()) {
      co_await execute(CmdSkipToNextBossFight());
    } else if (isBossAutoSummonDue(*run)) {
      co_await nextFrame();
      co_await execute(CmdStartBossFight(BossSummonMethod::AutoSummonCompletedBossesToggle));
    } else if (run->roomCompletionConditionSatisfied()) {
      co_await execute(CmdCompleteRoom(endCondition(*run, *player)));
    }
  }
}
}  // namespace GameLogic
