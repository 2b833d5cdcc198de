#pragma once
#include <map>

#include "core/timing/finite_state_machine.h"
#include "logic/gameplay/gameplay_state.h"

namespace GameLogic {
// Watches the fight of a run, and ends it when the player has won or lost. Also calls the boss without a tap
// by the player: in a frenzy, in a boss train (from one boss straight to the next), or if his settings say
// so.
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
