#pragma once
#include <functional>
#include <string>

#include "engine/scene/component.h"

// Moves its owner from one state to the next, at once or after a delay, and waits for states that take their
// time to begin or end. The owner keeps the states and calls update().
class FiniteStateMachine : public Referable {
 public:
  struct State {
    std::string name;
    int ID = 0;
    std::function<void()> enterMethod = {};
    std::function<void(float dt)> updateMethod = {};
    std::function<void()> exitMethod = {};
    // In place of the methods, if they take more than a call.
    std::function<Routine<>()> enterRoutine = {}, exitRoutine = {};
  };

  explicit FiniteStateMachine(Component& owner) : m_owner(owner) {}

  std::function<void()> OnPreStateChange, OnStateChanged;
  const State* GlobalState = nullptr;  // updated beside the current one

  // The delay is counted in fixed steps, one a frame. A change that still waits is given up, with an error in
  // the log.
  void changeState(const State&, float delaySeconds = 0);
  void update(float dt);
  void clear();  // no state; a change that waits still comes

  const State* CurrentState() const { return m_currentState; }
  const State* PreviousState() const { return m_previousState; }
  const State* QueuedState() const { return m_queuedState; }  // of the latest request
  bool isInState(const State* state) const { return m_currentState == state; }

 private:
  Routine<> change(const State* next, float delaySeconds);

  Component& m_owner;
  RoutineHandle m_change;
  const State *m_currentState = nullptr, *m_previousState = nullptr, *m_queuedState = nullptr;
};
