#pragma once
#include <map>

#include "core/timing/finite_state_machine.h"
#include "logic/gameplay/gameplay_state.h"

namespace GameLogic {
// Follows the phases of a run. During a fight it completes the room when it is won or lost. It also calls the
// boss by itself in a frenzy, in a boss train, or if the player's settings say so.
class GameplayStateMachine : public Component {
  void created() override;
  void enabled() override;
  void update() override;

  void onGameplayStateChanged(GameplayState from, GameplayState to);
  Routine<> callBossesAndEndFights();

  FiniteStateMachine m_fsm{*this};
  std::map<GameplayState, FiniteStateMachine::State> m_fsmStates;
  RoutineHandle m_masterRoutine;
};
}  // namespace GameLogic
