#pragma once
#include <array>
#include <deque>

#include "engine/motion/tween.h"

class TransformAnimation;

// Moves, turns and scales an object within one span of time. It begins from wherever the object is by then,
// and can be used again after reset().
class TransformAnimationTask {
 public:
  std::function<void(TransformAnimation&)> EndCallback;  // only if it reaches its end

  explicit TransformAnimationTask(SceneObject& object, float duration, float delay = 0,
                                  RunsOn clock = RunsOn::GameTime)
      : m_object(object), m_duration(duration), m_delay(delay), m_clock(clock) {}

  // What it does, each at most once. One that has begun cannot be changed. Locally: as its parent sees it.
  void translate(Vector3 target, bool locally, Easing::Function = Easing::Function::LINEAR);
  void translateToAnchoredPos(Vector2 target, Easing::Function = Easing::Function::LINEAR);  // on a screen
  void rotate(Quaternion target, bool locally, Easing::Function = Easing::Function::LINEAR);
  void rotate(Vector3 byDegrees, bool locally,
              Easing::Function = Easing::Function::LINEAR);  // also full turns
  void scale(Vector3 target, bool locally, Easing::Function = Easing::Function::LINEAR);

  void reset() { m_timer = 0; }
  void reset(float duration, float delay, Easing::Function);

 private:
  friend class TransformAnimation;
  enum Channel { Translation, AnchoredPosition, Rotation, Scaling, ChannelCount };
  struct Move {
    TweenStep step{};
    std::function<void(float)> to = {};  // once it has begun
  };
  void set(Channel, TweenStep);
  bool advance(const Clock&);  // yes: it is over

  Ref<SceneObject> m_object;
  float m_timer = 0, m_duration, m_delay;
  RunsOn m_clock;
  std::array<Move, ChannelCount> m_moves;
};

// An object's own queue of animations. They play one after the other, and the delay of each counts from the
// end of the one before. Switching the object off drops them all.
//   auto pop = std::make_shared<TransformAnimationTask>(object(), 0.2f, 0, RunsOn::RealTime);
//   pop->scale({1, 1, 1}, true, Easing::Function::OUT_BACK);
//   animation.addTask(pop);
class TransformAnimation : public Component {
 public:
  bool UseFixedUpdate = false;  // in step with the bodies

  int addTask(std::shared_ptr<TransformAnimationTask>);  // gives the number by which it can be stopped
  bool HasTasks() const { return !m_queue.empty(); }
  void stopTask(int id);
  void stopAll() { m_queue.clear(); }
  void pause() { m_paused = true; }
  void play() { m_paused = false; }
  FIELDS(UseFixedUpdate)

 private:
  void fixedStep() override;
  void update() override;
  void disabled() override;
  void tick();

  struct Queued {
    int id;
    std::shared_ptr<TransformAnimationTask> task;
  };
  std::deque<Queued> m_queue;
  int m_lastId = 0;
  bool m_paused = false;
  COMPONENT(TransformAnimation)
};
