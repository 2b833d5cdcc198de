#pragma once
#include "core/pools/object_pool.h"
#include "engine/device/input.h"
#include "engine/picture/cameras/camera.h"
#include "engine/picture/particles/effect.h"
#include "engine/screens/smart_text.h"

// Components for scenes that show effects outside the game.
namespace DebugView {
// A shooting range for effects: touch the screen to fire them, press z or x to choose another. To start it:
//   ./play --show Gallery/EffectRange
class LaserSceneManager : public Component {
 public:
  // `shots`: effects that fly. `hits`: effects that are played where a shot hits. hits[i] belongs to
  // shots[i].
  std::vector<Name<"effect">> shots, hits;
  Ref<Camera> Eye;
  Ref<SmartText> Title;
  FIELDS(shots, hits, Eye, Title)
  COMPONENT(LaserSceneManager)

 private:
  static constexpr double rhythm = 0.25;  // seconds between two effects that are fired
  static constexpr float speed = 30;      // how fast effects fly, in metres per second

  void firstFrame() override { moveChoiceBy(0); }
  void enabled() override;
  void update() override;
  void chooseEffectByKey(Key);
  void startFiringAt(Vector2 pixels) {
    aimAt(pixels);
    m_isFiring = true;
  }
  void stopFiring(Vector2) { m_isFiring = false; }
  void aimAt(Vector2 pixels);
  void moveChoiceBy(int steps);
  Routine<> fireShot(Vector3 to, size_t effectIndex);

  size_t m_chosen = 0;
  bool m_isFiring = false;
  double m_next = 0;
  Vector3 m_aim;
};

// Tests that pooled effects are used again: the number of scene objects, written to the trace, must not grow.
class ParticleMemoryTest : public Component {
 public:
  ResourcePath effect;
  FIELDS(effect)
  COMPONENT(ParticleMemoryTest)

 private:
  void firstFrame() override;
  Routine<> playWaves();
  std::unique_ptr<ObjectPool<SceneObject>> m_pool;
};
}  // namespace DebugView
