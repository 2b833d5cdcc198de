#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/motion/easing.h"
#include "engine/motion/runs_on.h"
#include "engine/scene/scene_object.h"

// A Sequence that has been started. A routine can wait for its end with co_await.
class Tween {
 public:
  Tween() = default;
  Tween(const Tween&) = default;
  Tween& operator=(const Tween&);  // stops the tween that it replaces
  bool running() const;
  bool done() const { return !running(); }
  void kill();      // stops the tween: objects stay where they are, and later steps do not happen
  void complete();  // jumps to the end: all objects get their final values, all calls are made

 private:
  friend class Sequence;
  struct Run;
  static Routine<> play(std::shared_ptr<Run>);
  std::shared_ptr<Run> m_run;
};

// One step of a Sequence, such as a movement or a call.
struct TweenStep {
  double seconds;
  // Called when the step begins. Returns the function to call in each frame with the progress.
  std::function<std::function<void(float eased)>()> begin;
  Easing::Function ease = Easing::Function::LINEAR;
};

// Returns a step that calls `see` in each frame with its progress, 0 to 1.
TweenStep progress(double seconds, std::function<void(float)> see,
                   Easing::Function = Easing::Function::LINEAR);

// Returns a step that changes a value smoothly from `get()` to `target`.
template <class T, class Get, class Set>
TweenStep tweenTo(T target, double seconds, Get get, Set set,
                  Easing::Function ease = Easing::Function::LINEAR) {
  return {seconds,
          [=]() -> std::function<void(float)> {
            return [from = T(get()), target, set](float share) {
              if constexpr (std::is_same_v<T, Quaternion>)
                set(slerp(from, target, share));
              else
                set(lerp(from, target, share));
            };
          },
          ease};
}

// Returns a step that changes a property of an object smoothly to `target`.
template <class T, class Get, class Set>
TweenStep tweenPropertyTo(SceneObject& object, T target, double seconds, Get get, Set set,
                          Easing::Function ease = Easing::Function::LINEAR) {
  const Ref<SceneObject> ref = object;
  return tweenTo(
      target, seconds, [=] { return ref ? T(get(*ref)) : T(); },
      [=](T value) {
        if (ref) set(*ref, value);
      },
      ease);
}

// Returns a step that changes a component's member, such as `&Image::fill`.
template <class Owner, class Base, class T>
TweenStep tweenPropertyTo(Owner& owner, T Base::*member, std::type_identity_t<T> target, double seconds,
                          Easing::Function ease = Easing::Function::LINEAR) {
  const Ref<Owner> ref = owner;
  return tweenTo(
      target, seconds, [=] { return ref ? (*ref).*member : T(); },
      [=](T value) {
        if (ref) (*ref).*member = value;
      },
      ease);
}

// Returns a step that moves an object to this position in its parent.
TweenStep tweenPositionTo(SceneObject&, Vector3 local, double seconds,
                          Easing::Function = Easing::Function::LINEAR);
TweenStep turnTo(SceneObject&, Quaternion local, double seconds, Easing::Function = Easing::Function::LINEAR);
TweenStep scaleTo(SceneObject&, float, double seconds, Easing::Function = Easing::Function::LINEAR);
// Returns a step that changes the opacity. It only works for objects on a screen.
TweenStep fadeTo(SceneObject&, float alpha, double seconds, Easing::Function = Easing::Function::LINEAR);
// Returns a step that moves an object `aside` design pixels from its usual place.
TweenStep slideToOffset(SceneObject&, Vector2 aside, double seconds,
                        Easing::Function = Easing::Function::LINEAR);

// Plays steps in order or together: Sequence().then(a).with(b).start(panel)
class Sequence {
 public:
  Sequence& then(TweenStep);  // adds a step that begins when all steps before it have ended
  Sequence& with(TweenStep);  // adds a step that begins together with the step before it
  Sequence& wait(double seconds);
  Sequence& call(std::function<void()>);
  Sequence& hide(SceneObject&);  // adds a step that switches the object off

  // Starts the sequence, which goes on even while the object is inactive.
  Tween start(SceneObject&, RunsOn = RunsOn::Usual);

 private:
  friend class Tween;
  struct Part {
    double start;
    TweenStep step;
    std::function<void(float)> move = {};  // what step.begin() has returned; empty until the step begins
    bool over = false;
  };
  std::vector<Part> m_parts;
  double m_start = 0,  // when the last then() step begins, in seconds from the sequence's start
      m_end = 0;       // seconds that the whole sequence takes
};
