#pragma once
#include <array>
#include <deque>

#include "engine/motion/tween.h"

class TransformAnimation;

// Moves, turns and scales an object during some seconds. Call reset() before you add the task to a queue
// again.
class TransformAnimationTask {
 public:
  std::function<void(TransformAnimation&)> EndCallback;  // called at the end, but not if the task is stopped

  explicit TransformAnimationTask(SceneObject& object, float duration, float delay = 0,
                                  RunsOn clock = RunsOn::GameTime)
      : m_object(object), m_duration(duration), m_delay(delay), m_clock(clock) {}

  // Makes this task move its object to `target`, relative to the object's parent if `locally`. Call this
  // before addTask().
  void translate(Vector3 target, bool locally, Easing::Function = Easing::Function::LINEAR);
  // Moves an object on a canvas to this position, relative to its anchor.
  void translateToAnchoredPos(Vector2 target, Easing::Function = Easing::Function::LINEAR);
  void rotate(Quaternion target, bool locally, Easing::Function = Easing::Function::LINEAR);
  // Turns the object by these angles in degrees. More than 360 means several turns.
  void rotate(Vector3 byDegrees, bool locally, Easing::Function = Easing::Function::LINEAR);
  void scale(Vector3 target, bool locally, Easing::Function = Easing::Function::LINEAR);

  void reset() { m_timer = 0; }
  void reset(float duration, float delay, Easing::Function);

 private:
  friend class TransformAnimation;
  enum Channel { Translation, AnchoredPosition, Rotation, Scaling, ChannelCount };
  struct Move {
    TweenStep step{};
    // Sets the object's position, rotation or scale for this share of the movement (0: start, 1: end). Empty
    // until the movement begins.
    std::function<void(float)> to = {};
  };
  void set(Channel, TweenStep);
  void advance(const Clock&);
  bool isOver() const { return m_timer == m_duration; }

  Ref<SceneObject> m_object;
  float m_timer = 0, m_duration, m_delay;
  RunsOn m_clock;
  std::array<Move, ChannelCount> m_moves;
};

// Plays tasks one after the other. Switching off the object of this component removes all tasks. Nothing in
// the game uses it yet.
//   auto pop = std::make_shared<TransformAnimationTask>(object(), 0.2f, 0, RunsOn::RealTime);
//   pop->scale({1, 1, 1}, true, Easing::Function::OUT_BACK);
//   animation.addTask(pop);
class TransformAnimation : public Component {
 public:
  bool UseFixedUpdate = false;  // true: moves the object in the fixed steps of physics, not in each frame

  int addTask(std::shared_ptr<TransformAnimationTask> toQueue);  // returns the id for stopTask()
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
