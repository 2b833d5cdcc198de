#include "engine/motion/tween.h"

#include <algorithm>
#include <limits>

#include "engine/scene/rect_transform.h"
#include "engine/scene/scene.h"
#include "engine/system/token.h"

struct Tween::Run {
  std::vector<Sequence::Part> parts;
  Ref<SceneObject> object;
  const Clock& clock;
  RunsOn runsOn;
  double time = 0;
  bool running = true;

  void advanceTo(double newTime);
};

// Advances the tween to `newTime`, in seconds since its start. Functions called here may kill or complete it.
void Tween::Run::advanceTo(double newTime) {
  time = newTime;
  for (size_t i = 0; i < parts.size() && running; ++i) {
    auto& [start, step, move, over] = parts[i];
    if (over || time < start - 1e-9) continue;
    if (!move) move = step.begin();
    // Set `over` first: move() can call code that completes the tween, and a finished step must not run
    // again.
    over = time >= start + step.seconds - 1e-9;
    move(Easing::Apply(over ? 1 : static_cast<float>((time - start) / step.seconds), step.ease));
  }
  if (std::ranges::all_of(parts, &Sequence::Part::over)) running = false;
}

Tween& Tween::operator=(const Tween& next) {
  if (m_run != next.m_run) kill();
  m_run = next.m_run;
  return *this;
}
bool Tween::running() const { return m_run && m_run->running; }
void Tween::kill() {
  if (m_run) m_run->running = false;
}
void Tween::complete() {
  if (const auto run = m_run; running()) run->advanceTo(std::numeric_limits<double>::infinity());
}

Routine<> Tween::play(std::shared_ptr<Run> run) {
  const Token ends([run] { run->running = false; });  // ends the tween, even if a step throws
  while (run->running) {
    co_await nextFrame();
    if (!run->object) break;
    if (run->running) run->advanceTo(run->time + deltaOf(run->clock, run->runsOn));
  }
}

TweenStep progress(double seconds, std::function<void(float)> see, Easing::Function ease) {
  return {seconds, [see = std::move(see)] { return see; }, ease};
}

TweenStep tweenPositionTo(SceneObject& object, Vector3 to, double seconds, Easing::Function ease) {
  return tweenPropertyTo(
      object, to, seconds, [](SceneObject& o) { return o.local().position; },
      [](SceneObject& o, Vector3 place) { o.setLocalPosition(place); }, ease);
}
TweenStep turnTo(SceneObject& object, Quaternion to, double seconds, Easing::Function ease) {
  return tweenPropertyTo(
      object, to, seconds, [](SceneObject& o) { return o.local().rotation; },
      [](SceneObject& o, Quaternion rotation) { o.setLocalRotation(rotation); }, ease);
}
TweenStep scaleTo(SceneObject& object, float to, double seconds, Easing::Function ease) {
  return tweenPropertyTo(
      object, Vector3{1, 1, 1} * to, seconds, [](SceneObject& o) { return o.local().scale; },
      [](SceneObject& o, Vector3 scale) { o.setLocalScale(scale); }, ease);
}
TweenStep fadeTo(SceneObject& object, float to, double seconds, Easing::Function ease) {
  return tweenPropertyTo(
      object, to, seconds, [](SceneObject& o) { return o.rect->alpha; },
      [](SceneObject& o, float alpha) { o.rect->alpha = alpha; }, ease);
}
TweenStep slideToOffset(SceneObject& object, Vector2 to, double seconds, Easing::Function ease) {
  return tweenPropertyTo(
      object, to, seconds, [](SceneObject& o) { return o.rect->aside; },
      [](SceneObject& o, Vector2 aside) { o.rect->aside = aside; }, ease);
}

Sequence& Sequence::then(TweenStep step) {
  m_start = m_end;
  return with(std::move(step));
}
Sequence& Sequence::with(TweenStep step) {
  m_end = std::max(m_end, m_start + step.seconds);
  m_parts.push_back({m_start, std::move(step)});
  return *this;
}
Sequence& Sequence::wait(double seconds) {
  return then(progress(seconds, [](float) {}));
}
Sequence& Sequence::call(std::function<void()> call) {
  return then(progress(0, [call = std::move(call)](float) { call(); }));
}
Sequence& Sequence::hide(SceneObject& object) {
  return call([ref = Ref(object)] {
    if (ref) ref->setActive(false);
  });
}

Tween Sequence::start(SceneObject& object, RunsOn runsOn) {
  Scene& scene = object.scene();
  Tween tween;
  tween.m_run =
      std::make_shared<Tween::Run>(std::move(m_parts), &object, scene.clock, gameOrRealTime(object, runsOn));
  scene.routines.start(Tween::play(tween.m_run));
  return tween;
}
