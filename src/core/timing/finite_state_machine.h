#pragma once
#include <functional>
#include <string>

#include "engine/scene/component.h"

// Changes between states. The owner keeps the State objects alive, and calls update() in each frame.
class FiniteStateMachine : public Referable {
 public:
  struct State {
    std::string name;
    int ID = 0;
    std::function<void()> enterMethod = {};
    std::function<void(float dt)> updateMethod = {};
    std::function<void()> exitMethod = {};
    // Like enterMethod and exitMethod, for what takes several frames.
    std::function<Routine<>()> enterRoutine = {}, exitRoutine = {};
  };

  explicit FiniteStateMachine(Component& owner) : m_owner(owner) {}

  std::function<void()> OnPreStateChange, OnStateChanged;
  // A state that is updated in each frame besides the current one. Only tests set it.
  const State* GlobalState = nullptr;

  // Begins the change to another state. If an earlier change is still running, cancels it and logs an error.
  void changeState(const State&, float delaySeconds = 0);
  void update(float dt);
  // Sets all states to null, GlobalState too. Does not stop a changeState() that still runs.
  void clear();

  const State* CurrentState() const { return m_currentState; }
  const State* PreviousState() const { return m_previousState; }
  // Returns the state to which the latest changeState() leads. Only tests use this.
  const State* QueuedState() const { return m_queuedState; }
  bool isInState(const State* state) const { return m_currentState == state; }

 private:
  Routine<> change(const State* next, float delaySeconds);

  Component& m_owner;
  RoutineHandle m_change;
  const State *m_currentState = nullptr, *m_previousState = nullptr, *m_queuedState = nullptr;
};
