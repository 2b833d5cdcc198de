#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/motion/easing.h"
#include "engine/motion/runs_on.h"
#include "engine/scene/scene_object.h"

// A started tween or sequence of tweens. A routine can await it. What takes its place ends it:
//   m_moving = Sequence().then(slideTo(panel, {}, 0.4)).start(panel);
class Tween {
 public:
  Tween() = default;
  Tween(const Tween&) = default;
  Tween& operator=(const Tween&);
  bool running() const;
  bool done() const { return !running(); }
  void kill();      // everything stays where it is, and what was to follow does not happen
  void complete();  // everything reaches its end now, and all calls are made

 private:
  friend class Sequence;
  struct Run;
  static Routine<> play(std::shared_ptr<Run>);
  std::shared_ptr<Run> m_run;
};

// One movement within a sequence. `begin` reads the value that it starts from and gives the function that
// moves it.
struct TweenStep {
  double seconds;
  std::function<std::function<void(float eased)>()> begin;
  Easing::Function ease = Easing::Function::LINEAR;
};

// Calls `see` each frame with the eased progress, last with that of 1.
TweenStep progress(double seconds, std::function<void(float)> see,
                   Easing::Function = Easing::Function::LINEAR);

// Moves a number, vector, colour or rotation from what `get` says when it begins to `target`.
template <class T, class Get, class Set>
TweenStep moveTo(T target, double seconds, Get get, Set set,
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

// The same for something of an object. One that is gone is left out.
template <class T, class Get, class Set>
TweenStep moveOf(SceneObject& object, T target, double seconds, Get get, Set set,
                 Easing::Function ease = Easing::Function::LINEAR) {
  const Ref<SceneObject> ref = object;
  return moveTo(
      target, seconds, [=] { return ref ? T(get(*ref)) : T(); },
      [=](T value) {
        if (ref) set(*ref, value);
      },
      ease);
}

// The same for a member: moveOf(*bar, &Image::fill, 1, 0.3).
template <class Owner, class Base, class T>
TweenStep moveOf(Owner& owner, T Base::*member, std::type_identity_t<T> target, double seconds,
                 Easing::Function ease = Easing::Function::LINEAR) {
  const Ref<Owner> ref = owner;
  return moveTo(
      target, seconds, [=] { return ref ? (*ref).*member : T(); },
      [=](T value) {
        if (ref) (*ref).*member = value;
      },
      ease);
}

// What objects have, alpha only on a screen.
TweenStep placeTo(SceneObject&, Vector3 local, double seconds, Easing::Function = Easing::Function::LINEAR);
TweenStep turnTo(SceneObject&, Quaternion local, double seconds, Easing::Function = Easing::Function::LINEAR);
TweenStep scaleTo(SceneObject&, float, double seconds, Easing::Function = Easing::Function::LINEAR);
TweenStep fadeTo(SceneObject&, float alpha, double seconds, Easing::Function = Easing::Function::LINEAR);
// On a screen, away from where it belongs; {} leads back.
TweenStep slideTo(SceneObject&, Vector2 aside, double seconds, Easing::Function = Easing::Function::LINEAR);

// Movements one after the other and side by side:
//   Tween intro = Sequence()
//       .then(fadeTo(icon, 1, 0.2)).with(scaleTo(icon, 1.2f, 0.2, Easing::Function::OUT_BACK))
//       .wait(0.5)
//       .call([this] { raiseReward(); })
//       .start(object());
class Sequence {
 public:
  Sequence& then(TweenStep);  // begins when everything before it has ended
  Sequence& with(TweenStep);  // begins together with the last then()
  Sequence& wait(double seconds);
  Sequence& call(std::function<void()>);
  Sequence& hide(SceneObject&);  // switches it off

  // Moves from the next frame on, also while the object is switched off, and ends with it.
  Tween start(SceneObject&, RunsOn = RunsOn::Usual);

 private:
  friend class Tween;
  struct Part {
    double start;
    TweenStep step;
    std::function<void(float)> move = {};  // once it has begun
    bool over = false;
  };
  std::vector<Part> m_parts;
  double m_start = 0, m_end = 0;  // of the last then(), and of everything so far
};
