#pragma once
#include <map>

#include "core/timing/finite_state_machine.h"
#include "logic/gameplay/gameplay_state.h"

namespace GameLogic {
// Does what belongs to a phase of the run for as long as it lasts. While the monster fights, it completes the
// room once it is won or lost, and calls the boss for players who want that.
class GameplayStateMachine : public Component {
  void created() override;
  void enabled() override;
  void update() override;

  void follow(GameplayState from, GameplayState to);
  Routine<> watchRoom();

  FiniteStateMachine m_fsm{*this};
  std::map<GameplayState, FiniteStateMachine::State> m_fsmStates;
  RoutineHandle m_masterRoutine;
};
}  // namespace GameLogic
