#include "core/timing/finite_state_machine.h"

#include "core/timing/manual_timer.h"
#include "engine/system/log.h"

void FiniteStateMachine::changeState(const State& next, float delaySeconds) {
  if (m_change.running()) logError("FSM state change already ongoing, aborting previous..");
  m_owner.start(m_change, change(&next, delaySeconds));
}

Routine<> FiniteStateMachine::change(const State* next, float delaySeconds) {
  m_queuedState = next;
  co_await secondsInFixedFrames(delaySeconds, m_owner.clock());
  if (OnPreStateChange) OnPreStateChange();
  m_previousState = m_currentState;
  if (m_currentState) {
    if (m_currentState->exitMethod)
      m_currentState->exitMethod();
    else if (m_currentState->exitRoutine)
      co_await m_owner.start(m_currentState->exitRoutine());
  }
  m_currentState = next;
  if (next->enterMethod)
    next->enterMethod();
  else if (next->enterRoutine)
    co_await m_owner.start(next->enterRoutine());
  if (OnStateChanged) OnStateChanged();
}

void FiniteStateMachine::update(float dt) {
  if (GlobalState && GlobalState->updateMethod) GlobalState->updateMethod(dt);
  if (m_currentState && m_currentState->updateMethod) m_currentState->updateMethod(dt);
}

void FiniteStateMachine::clear() { GlobalState = m_currentState = m_previousState = m_queuedState = nullptr; }
