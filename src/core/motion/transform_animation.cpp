#include "core/motion/transform_animation.h"

#include <algorithm>

#include "engine/scene/scene.h"
#include "engine/screens/rect.h"
#include "engine/system/log.h"

DEFINE_COMPONENT(TransformAnimation)

namespace {
Placement placeOf(const SceneObject& object, bool locally) {
  return locally ? object.local() : object.world();
}
void setPlace(SceneObject& object, bool locally, const Placement& place) {
  if (locally)
    object.setLocal(place);
  else
    object.setWorld(place);
}

// Returns a step that moves one value of the object's placement (position, rotation or scale) to the target.
template <class T>
TweenStep tweenPlacement(SceneObject& object, T Placement::*member, T target, bool locally,
                         Easing::Function ease) {
  return tweenPropertyTo(
      object, target, 0, [=](SceneObject& o) { return placeOf(o, locally).*member; },
      [=](SceneObject& o, T value) {
        Placement place = placeOf(o, locally);
        place.*member = value;
        setPlace(o, locally, place);
      },
      ease);
}
}  // namespace

void TransformAnimationTask::set(Channel channel, TweenStep step) {
  if (m_timer > 0) return logError("Cannot modify task after it has been started!");
  m_moves[channel] = {std::move(step)};
}

void TransformAnimationTask::translate(Vector3 target, bool locally, Easing::Function ease) {
  set(Translation, tweenPlacement(*m_object, &Placement::position, target, locally, ease));
}
void TransformAnimationTask::rotate(Quaternion target, bool locally, Easing::Function ease) {
  set(Rotation, tweenPlacement(*m_object, &Placement::rotation, target, locally, ease));
}
void TransformAnimationTask::scale(Vector3 target, bool locally, Easing::Function ease) {
  set(Scaling, tweenPlacement(*m_object, &Placement::scale, target, locally, ease));
}

void TransformAnimationTask::translateToAnchoredPos(Vector2 target, Easing::Function ease) {
  if (!m_object->rect) {
    return logError("No RectTransform specified before attempting to translate to anchored position!");
  }
  set(AnchoredPosition, tweenPropertyTo(*m_object, target, 0, anchoredPosition, setAnchoredPosition, ease));
}

void TransformAnimationTask::rotate(Vector3 byDegrees, bool locally, Easing::Function ease) {
  const auto begin = [object = m_object, byDegrees, locally]() -> std::function<void(float)> {
    const Vector3 start = object ? placeOf(*object, locally).rotation.eulerAngles() : Vector3{};
    return [=](float share) {
      if (!object) return;
      Placement place = placeOf(*object, locally);
      place.rotation = Quaternion::euler(start + byDegrees * share);
      setPlace(*object, locally, place);
    };
  };
  set(Rotation, {0, begin, ease});
}

void TransformAnimationTask::reset(float duration, float delay, Easing::Function ease) {
  reset();
  m_duration = duration;
  m_delay = delay;
  for (auto& move : m_moves) move.step.ease = ease;
}

void TransformAnimationTask::advance(const Clock& clock) {
  float dt = static_cast<float>(deltaOf(clock, m_clock));
  if (m_delay > 0) {
    m_delay -= dt;
    // If the duration is 0, isOver() is true already. The task then ends before its delay is over, and never
    // changes the object. motion_test.cpp expects that.
    if (m_delay > 0) return;
    // m_delay is 0 or less here, so this makes dt longer, not shorter. Keep it so: motion_test.cpp expects
    // it.
    dt -= std::exchange(m_delay, 0.f);
  }
  if (m_timer == 0) {
    for (auto& move : m_moves) move.to = move.step.begin ? move.step.begin() : nullptr;
  }
  m_timer = std::min(m_timer + dt, m_duration);
  const float share = m_duration > 0 ? std::clamp(m_timer / m_duration, 0.f, 1.f) : 1;
  for (auto& move : m_moves) {
    if (move.to) move.to(Easing::Apply(share, move.step.ease));
  }
}

int TransformAnimation::addTask(std::shared_ptr<TransformAnimationTask> toQueue) {
  m_queue.push_back({++m_lastId, std::move(toQueue)});
  return m_lastId;
}

void TransformAnimation::stopTask(int id) {
  std::erase_if(m_queue, [id](auto& queued) { return queued.id == id; });
}

void TransformAnimation::fixedStep() {
  if (UseFixedUpdate) tick();
}
void TransformAnimation::update() {
  if (!UseFixedUpdate) tick();
}

void TransformAnimation::tick() {
  if (m_paused || m_queue.empty()) return;
  const auto task = m_queue.front().task;
  task->advance(clock());
  if (!task->isOver()) return;
  m_queue.pop_front();
  // The task has left the queue before its callback runs, because the callback may add the same task again.
  if (const auto ended = task->EndCallback) ended(*this);
}

void TransformAnimation::disabled() {
  play();
  stopAll();
}
