// The command "every-effect": saves a picture of each effect at its strongest moment.
#include <algorithm>
#include <cmath>

#include "engine/content/notation.h"
#include "engine/content/resources.h"
#include "engine/loop/script.h"
#include "engine/picture/cameras/camera.h"
#include "engine/picture/particles/effect.h"
#include "engine/scene/bounds.h"
#include "engine/scene/scene.h"

namespace DebugView {
namespace {
// To find an effect's strongest moment, the area of its particles is measured every `step` seconds, for
// `longest` seconds.
constexpr double step = 0.05, longest = 2;
// The camera stays at least this many metres away from an effect, because the engine shrinks particles near
// the camera.
constexpr float minCameraDistance = 6;

struct Seen {
  float area = 0;
  Bounds bounds;
};
Seen measureParticles(const Effect& effect) {
  Seen seen;
  for (auto& system : effect.object().findAllWithin<ParticleSystem>()) {
    for (auto& particle : system->particles) {
      const float size = system->sizeOf(particle);
      seen.area += size * size;
      if (size <= 0) continue;
      seen.bounds.include(particle.position + Vector3{1, 1, 1} * (size / 2));
      seen.bounds.include(particle.position - Vector3{1, 1, 1} * (size / 2));
    }
  }
  return seen;
}

void simulateFromStart(const Effect& effect, double until) {
  for (auto& system : effect.object().findAllWithin<ParticleSystem>()) {
    system->advance(0, true);
    for (double time = 0; time < until; time += step) system->advance(step);
  }
}

double strongestMoment(const Effect& effect) {
  double best = step;
  float most = 0;
  for (double time = step; time < longest; time += step) {
    simulateFromStart(effect, time);
    if (const float area = measureParticles(effect).area; area > most * 1.02f) {
      most = area;
      best = time;
    }
  }
  return best;
}

Routine<> saveEffectPictures(Ref<Script> script, ScriptLine) {
  if (!takePicture) throw std::runtime_error("pictures need a window");
  Camera& camera = *Camera::enabledInOrder().front();
  SceneObject& eye = camera.object();
  const float wide = std::tan(camera.fieldOfView / 2 * degreesToRadians);
  for (const Node& line : resources().lines("Effects/effects")->items) {
    const std::string name(line.name);
    if (line.kind != Node::Line || !Effect::exists(name)) continue;
    SceneObject& object = script->scene().root().addChild(name, false);
    auto& effect = object.add<Effect>();
    effect.name = name;
    effect.begins = false;
    object.setActive(true);
    const double moment = strongestMoment(effect);
    simulateFromStart(effect, moment);
    // Lift the effect if the ground would hide a part of it. Then restart the effect, because existing
    // particles do not always rise with it.
    object.setPosition({0, std::clamp(-measureParticles(effect).bounds.low.y, 0.f, 2.f), 0});
    simulateFromStart(effect, moment);
    const Bounds bounds = measureParticles(effect).bounds;
    const float away = std::clamp(length(bounds.size()) / 2, 0.5f, 6.f) * 3;
    const float distance = std::max(away, minCameraDistance);
    camera.fieldOfView = 2 * std::atan(wide * away / distance) / degreesToRadians;
    eye.setPosition(bounds.centre() + Vector3{0, 0.5f, 0.87f} * distance);
    eye.setRotation(Quaternion::looking({0, -0.5f, -0.87f}));
    co_await frameEnd();
    takePicture(name + ".png");
    object.destroy();
    co_await nextFrame();
  }
}
[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"every-effect", "", "saves a picture of each effect at its strongest moment", saveEffectPictures}});
}  // namespace
}  // namespace DebugView
