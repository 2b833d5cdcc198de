#pragma once
#include <array>
#include <deque>

#include "engine/motion/tween.h"

class TransformAnimation;

// Moves, turns and scales an object during some seconds.
class TransformAnimationTask {
 public:
  std::function<void(TransformAnimation&)> EndCallback;  // called at the end, but not if the task is stopped

  explicit TransformAnimationTask(SceneObject& object, float duration, float delay = 0,
                                  RunsOn clock = RunsOn::GameTime)
      : m_object(object), m_duration(duration), m_delay(delay), m_clock(clock) {}

  // Moves the object to `target`, relative to its parent if `locally` is true.
  void translate(Vector3 target, bool locally, Easing::Function = Easing::Function::LINEAR);
  // Moves an object on a canvas to this position, relative to its anchor.
  void translateToAnchoredPos(Vector2 target, Easing::Function = Easing::Function::LINEAR);
  void rotate(Quaternion target, bool locally, Easing::Function = Easing::Function::LINEAR);
  // Turns the object by these angles in degrees. More than 360 means several turns.
  void rotate(Vector3 byDegrees, bool locally, Easing::Function = Easing::Function::LINEAR);
  void scale(Vector3 target, bool locally, Easing::Function = Easing::Function::LINEAR);

  // Call this before you add a finished task to a queue again.
  void reset() { m_timer = 0; }
  void reset(float duration, float delay, Easing::Function);

 private:
  friend class TransformAnimation;
  enum Channel { Translation, AnchoredPosition, Rotation, Scaling, ChannelCount };
  struct Move {
    TweenStep step{};
    // Animates the object: called in each frame with the eased progress. Empty until the task begins.
    std::function<void(float)> to = {};
  };
  void set(Channel, TweenStep);
  bool advance(const Clock&);  // moves the object on by one frame; returns true when the task is over

  Ref<SceneObject> m_object;
  float m_timer = 0, m_duration, m_delay;
  RunsOn m_clock;
  std::array<Move, ChannelCount> m_moves;
};

// Plays tasks one after the other. Only tests use it.
class TransformAnimation : public Component {
 public:
  bool UseFixedUpdate = false;  // true: moves the object in the fixed steps of physics, not in each frame

  int addTask(std::shared_ptr<TransformAnimationTask>);  // returns the id for stopTask()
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
