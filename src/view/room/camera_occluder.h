#pragma once
#include <map>
#include <optional>
#include <vector>

#include "engine/motion/easing.h"
#include "engine/motion/model.h"
#include "engine/space/collider.h"

namespace PlayerView {
// Marks an object that can hide a character from the camera, such as a house or a tank. ClearSight can make
// such objects transparent or invisible.
class CameraOccluder : public Component {
 public:
  static constexpr float TRANSPARENT_ALPHA = 0.3f, COLLIDER_SCALE_FACTOR = 1.2f;

  // Whether the quality of the graphics is high enough for transparent houses.
  static bool canDrawTransparent();

  float Alpha = 1;
  // Small things that hide a character become invisible: transparent ones would look like dirt on the lens.
  bool IsSmall = false;
  // A ruin or a low thing, such as a crate. It hides something only from a camera near the ground, as in a
  // boss's cutscene.
  bool IsLow = false;
  // Whether the object must become invisible, not just transparent, because it is nearer to the camera than
  // the player's monster.
  bool IsBeforeMonster = false;
  bool IsOpaque() const { return Alpha == 1; }
  bool IsTransparent() const { return Alpha == transparentAlpha(); }
  bool IsAnimating() const { return m_animationRoutine.running(); }

  void setTransparent(bool);  // changes the object at once, and ends a fade that is running
  // Fades the object. A call during another fade is queued, and replaces a call that is queued already.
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
  // A model, its own material, and a transparent copy of that material.
  struct Dress {
    Ref<Model> model;
    std::shared_ptr<Material> own, transparent;
  };
  void created() override;
  void enabled() override;
  void disabled() override;
  RoutineHandle startOrQueueFade(const QueueEntry&);
  // Runs this fade. If others are requested meanwhile, runs the latest of them next, until none is waiting.
  Routine<> runFadeThenLatestQueued(QueueEntry);
  Routine<> runFade(QueueEntry);
  bool isHiddenCharacter() const;
  void toggleTransparentMaterials(bool);
  void setAlpha(float);
  float transparentAlpha() const {
    return canDrawTransparent() && !IsSmall && !IsBeforeMonster ? TRANSPARENT_ALPHA : 0;
  }

  std::vector<Dress> m_dresses;
  Ref<Collider> m_collider;  // a box around this object's models, a little larger; null for a character
  std::optional<QueueEntry> m_queued;
  RoutineHandle m_animationRoutine;
};
}  // namespace PlayerView
