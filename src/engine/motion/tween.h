#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/motion/easing.h"
#include "engine/motion/runs_on.h"
#include "engine/scene/scene_object.h"

// A Sequence that has been started. A routine can await its end. Assigning another Tween stops it:
//   m_moving = Sequence().then(slideToOffset(panel, {}, 0.4)).start(panel);
class Tween {
 public:
  Tween() = default;
  Tween(const Tween&) = default;
  Tween& operator=(const Tween&);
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

// One step in a sequence, such as a movement. When it starts, `begin` returns the function to call in each
// frame.
struct TweenStep {
  double seconds;
  std::function<std::function<void(float eased)>()> begin;
  Easing::Function ease = Easing::Function::LINEAR;
};

// Returns a step that calls `see` in each frame with its progress: from 0 to 1, along the easing curve.
TweenStep progress(double seconds, std::function<void(float)> see,
                   Easing::Function = Easing::Function::LINEAR);

// Returns a step that changes a number, vector, colour or rotation from `get()` to `target`.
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

// Returns a step that moves a value of an object to `target`, but does nothing if the object is destroyed.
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

// Returns a step that moves a member of a component to `target`. This one fills a bar within 0.3 seconds:
//   tweenPropertyTo(*bar, &Image::fill, 1, 0.3)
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
// Returns a step that moves an object on a screen to `aside`: design pixels right and up from its normal
// position.
TweenStep slideToOffset(SceneObject&, Vector2 aside, double seconds,
                        Easing::Function = Easing::Function::LINEAR);

// Plays movements one after another, or at the same time:
//   Tween intro = Sequence()
//       .then(fadeTo(icon, 1, 0.2)).with(scaleTo(icon, 1.2f, 0.2, Easing::Function::OUT_BACK))
//       .wait(0.5)
//       .call([this] { raiseReward(); })
//       .start(object());
class Sequence {
 public:
  Sequence& then(TweenStep);  // adds a step that begins when all steps before it have ended
  Sequence& with(TweenStep);  // adds a step that begins together with the step before it
  Sequence& wait(double seconds);
  Sequence& call(std::function<void()>);
  Sequence& hide(SceneObject&);  // adds a step that switches the object off

  // Starts the sequence in the next frame. Destroying the object stops it; switching the object off does not.
  Tween start(SceneObject&, RunsOn = RunsOn::Usual);

 private:
  friend class Tween;
  struct Part {
    double start;
    TweenStep step;
    // What TweenStep::begin() has returned: the function to call in each frame. Empty before the step begins.
    std::function<void(float)> move = {};
    bool over = false;
  };
  std::vector<Part> m_parts;
  // In seconds since the start of the sequence: when the steps of the last then() begin, and when all steps
  // have ended.
  double m_start = 0, m_end = 0;
};
