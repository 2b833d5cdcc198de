#pragma once
#include "core/pools/object_pool.h"
#include "engine/device/input.h"
#include "engine/picture/cameras/camera.h"
#include "engine/picture/particles/effect.h"
#include "engine/screens/text.h"

// Scenes in which effects are looked at, and not played with.
namespace DevTools {
// What flies to the finger and bursts there, again and again. The keys z and x lead to the next one:
//   ./play --show Gallery/EffectRange
class EffectRange : public Component {
 public:
  std::vector<Name<"effect">> shots, hits;  // one of these for each of those
  Ref<Camera> Eye;
  Ref<Text> Title;
  FIELDS(shots, hits, Eye, Title)
  COMPONENT(EffectRange)

 private:
  static constexpr double rhythm = 0.25;  // seconds from shot to shot
  static constexpr float speed = 30;      // units a second

  void firstFrame() override { choose(0); }
  void enabled() override;
  void update() override;
  void onKey(Key);
  void onPressed(Vector2 pixels) {
    aim(pixels);
    m_isFiring = true;
  }
  void onMoved(Vector2 pixels) { aim(pixels); }
  void onReleased(Vector2) { m_isFiring = false; }
  void aim(Vector2 pixels);
  void choose(int by);
  Routine<> fly(Vector3 to, size_t which);

  size_t m_chosen = 0;
  bool m_isFiring = false;
  double m_next = 0;
  Vector3 m_aim;
};

// Whether pooled effects are used again: a wave of them each two seconds, one in each place below this
// object. The trace tells how many objects there are.
class EffectWaves : public Component {
 public:
  ResourcePath effect;
  FIELDS(effect)
  COMPONENT(EffectWaves)

 private:
  void firstFrame() override;
  Routine<> waves();
  std::unique_ptr<ObjectPool<SceneObject>> m_pool;
};
}  // namespace DevTools
