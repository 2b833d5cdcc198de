#pragma once
#include <map>
#include <optional>
#include <vector>

#include "engine/motion/easing.h"
#include "engine/motion/model.h"
#include "engine/space/collider.h"

namespace PlayerView {
// What can be in the camera's way: stands on houses, landmarks, cars, lamps and trees. ClearSight tells it
// when it is. On strong devices houses turn to glass; small things, and all on other devices, are left out.
class CameraOccluder : public Component {
 public:
  static constexpr float TRANSPARENT_ALPHA = 0.3f, COLLIDER_SCALE_FACTOR = 1.2f;

  static bool isAffordable();  // glass, on this device

  float Alpha = 1;
  bool IsSmall = false;       // nobody misses it, and glass would only look like dirt on the lens
  bool IsBeforeLens = false;  // so near that even glass would hide everything: it is left out
  bool IsOpaque() const { return Alpha == 1; }
  bool IsTransparent() const { return Alpha == transparentAlpha(); }
  bool IsAnimating() const { return m_animationRoutine.running(); }

  void setTransparent(bool);  // at once
  // In real seconds. What is asked for while it changes comes afterwards; of several wishes the last counts.
  RoutineHandle animateToTransparent(float duration, Easing::Function, float delay = 0);
  RoutineHandle animateToOpaque(float duration, Easing::Function, float delay = 0);

  FIELDS()
  COMPONENT(CameraOccluder)

 private:
  struct QueueEntry {
    float TargetAlpha, Duration;
    Easing::Function Easing;
    float Delay;
  };
  // What a model wears, and the same as glass.
  struct Dress {
    Ref<Model> model;
    std::shared_ptr<Material> own, transparent;
  };
  void created() override;
  void enabled() override;
  void disabled() override;
  RoutineHandle ask(const QueueEntry&);
  Routine<> fadeAsAsked(QueueEntry);  // and what is asked for meanwhile
  Routine<> animateTo(QueueEntry);
  void toggleTransparentMaterials(bool);
  void setAlpha(float);
  float transparentAlpha() const {
    return isAffordable() && !IsSmall && !IsBeforeLens ? TRANSPARENT_ALPHA : 0;
  }

  std::vector<Dress> m_dresses;
  Ref<Collider> m_collider;  // on a child, a little larger than what is seen
  std::optional<QueueEntry> m_queued;
  RoutineHandle m_animationRoutine;
};
}  // namespace PlayerView
