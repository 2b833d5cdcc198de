#pragma once
#include <map>

#include "core/timing/finite_state_machine.h"
#include "player/events/gameplay_state.h"

namespace GameLogic {
// Calls the bosses that come by themselves, and ends the fight when it is won or lost.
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
