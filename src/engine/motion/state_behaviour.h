#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/fields/fields.h"

class Animator;

// Code that runs while an animation graph is in a certain state. Each Animator has its own copy.
//   struct AnimCompleted : StateBehaviour {
//     void left(Animator& animator, int layer) override;
//     FIELDS() STATE_BEHAVIOUR(AnimCompleted)
//   };
class StateBehaviour {
 public:
  virtual ~StateBehaviour() = default;
  virtual void entered(Animator&, int /*layer*/) {}
  // Called right after entered(), and then in each frame until left().
  virtual void updated(Animator&, int /*layer*/) {}
  virtual void left(Animator&, int /*layer*/) {}

  virtual const Type& type() const = 0;
  virtual std::unique_ptr<StateBehaviour> copy() const = 0;
};

using MakeStateBehaviour = std::unique_ptr<StateBehaviour> (*)();
void registerStateBehaviour(std::string_view kind, MakeStateBehaviour);
// Adds a behaviour of the class `kind` to the list. Content sets the behaviour's members through the returned
// Field.
Field addBehaviour(std::vector<std::unique_ptr<StateBehaviour>>&, std::string_view kind);

#define STATE_BEHAVIOUR(T)                                                                                \
 public:                                                                                                  \
  const Type& type() const override { return typeOf<T>(); }                                               \
  std::unique_ptr<StateBehaviour> copy() const override { return std::make_unique<T>(*this); }            \
  static inline const bool registered =                                                                   \
      (registerStateBehaviour(#T,                                                                         \
                              []() -> std::unique_ptr<StateBehaviour> { return std::make_unique<T>(); }), \
       true);
