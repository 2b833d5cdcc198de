#include "devtools/laser_scene_manager.h"

#include "core/pools/game_object_provider.h"
#include "engine/device/screen.h"
#include "engine/loop/trace.h"

namespace DebugView {
DEFINE_COMPONENT(LaserSceneManager)
DEFINE_COMPONENT(ParticleMemoryTest)

// ---- LaserSceneManager: fires effects at the point that the finger touches

void LaserSceneManager::enabled() {
  on(input().keyDown, &LaserSceneManager::chooseEffectByKey);
  on(input().pressed, &LaserSceneManager::startFiringAt);
  on(input().moved, &LaserSceneManager::aimAt);
  on(input().released, &LaserSceneManager::stopFiring);
}

void LaserSceneManager::chooseEffectByKey(Key key) {
  if (key == Key::Z || key == Key::Left) moveChoiceBy(-1);
  if (key == Key::X || key == Key::Right) moveChoiceBy(1);
}

void LaserSceneManager::moveChoiceBy(int steps) {
  m_chosen = (m_chosen + shots.size() + size_t(steps)) % shots.size();
  Title->text = "[" + std::to_string(m_chosen + 1) + "] " + shots[m_chosen];
}

// Aims at the point of the ground that lies under the finger.
void LaserSceneManager::aimAt(Vector2 pixels) {
  const Vector2 seen{pixels.x / float(screen().width), pixels.y / float(screen().height)};
  const Vector3 from = Eye->toWorld({seen.x, seen.y, 1}), way = Eye->toWorld({seen.x, seen.y, 2}) - from;
  if (way.y < 0) m_aim = from - way * (from.y / way.y);
}

void LaserSceneManager::update() {
  m_next -= clock().delta;
  if (!m_isFiring || m_next > 0) return;
  m_next = rhythm;
  start(fireShot(m_aim, m_chosen));
}

Routine<> LaserSceneManager::fireShot(Vector3 to, size_t effectIndex) {
  SceneObject& shot = object().addChild("Shot", false);
  shot.add<Effect>().name = shots[effectIndex];
  const Vector3 way = to - shot.position();
  shot.setRotation(Quaternion::looking(way));
  shot.setActive(true);
  const Ref<SceneObject> flies = shot;
  for (float left = length(way); left > 0; left -= speed * float(clock().delta)) {
    co_await nextFrame();
    flies->setPosition(flies->position() + normalised(way) * speed * float(clock().delta));
  }
  flies->destroy();
  SceneObject& hit = object().addChild("Hit", false);
  hit.setPosition(to);
  hit.add<Effect>().name = hits[effectIndex % hits.size()];
  hit.setActive(true);
  hit.destroyAfter(3);
}

// ---- ParticleMemoryTest: one effect again and again, from a pool

void ParticleMemoryTest::firstFrame() {
  m_pool = std::make_unique<ObjectPool<SceneObject>>(
      std::make_unique<GameObjectProvider>(effect, object().addChild("Pool")), 0,
      ObjectPoolExpansionMethod::SINGLE);
  start(playWaves());
}

Routine<> ParticleMemoryTest::playWaves() {
  // `pause`: seconds before the effects start. `length`: seconds from then until the effects return to the
  // pool.
  constexpr double pause = 0.5, length = 1.5;
  for (;;) {
    co_await seconds(pause);
    for (auto& place : object().children()) {
      if (place->name == "Pool") continue;
      SceneObject& shown = m_pool->getObject();
      shown.setParent(*place, SceneObject::Keep::Local);
      shown.setActive(true);
      shown.findHere<Effect>()->play();
    }
    co_await seconds(length);
    m_pool->forceReturnAll();
    trace("Wave", {{"objects", SceneObject::countAll()}});
  }
}
}  // namespace DebugView
