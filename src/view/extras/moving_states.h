#pragma once
#include <vector>

#include "engine/motion/state_behaviour.h"
#include "engine/scene/component.h"
#include "engine/scene/curve.h"
#include "engine/scene/layers.h"

// Animation states that move, scale or hide a character, and a component that follows an object. No content
// uses them yet.
namespace PlayerView {
// Provides the place to which a TranslationAnimationState moves a character.
class BasePositionProvider : public Component {
 public:
  virtual Vector3 GetPosition() = 0;
};

// Provides a random place on a horizontal plane in front of the fight's camera.
class RandomCameraPlanePositionProvider : public BasePositionProvider {
 public:
  float distanceToCamera = 0;  // measured from the camera's near plane
  Vector3 GetPosition() override;
  FIELDS(distanceToCamera)
  COMPONENT(RandomCameraPlanePositionProvider)
};

// Moves the character from where it stands to the place of its BasePositionProvider.
class TranslationAnimationState : public StateBehaviour {
 public:
  Curve translationCurve;  // maps the animation's progress, from 0 to 1, to the share of the distance covered

  void entered(Animator&, int layer) override;
  void updated(Animator&, int layer) override;
  FIELDS(translationCurve)
  STATE_BEHAVIOUR(TranslationAnimationState)

 private:
  Vector3 m_startPosition, m_travelDistance;
};

class ScaleAnimationState : public StateBehaviour {
 public:
  Vector3 targetScale{1, 1, 1};
  Curve animationCurve;  // factor for targetScale, by the animation's progress from 0 to 1

  void updated(Animator&, int layer) override;
  FIELDS(targetScale, animationCurve)
  STATE_BEHAVIOUR(ScaleAnimationState)
};

// While the animation state lasts, puts the character's models on another layer, such as one that a camera
// does not show.
class SetRenderLayerState : public StateBehaviour {
 public:
  Layer toLayer{};

  void entered(Animator&, int layer) override;
  void left(Animator&, int layer) override;
  FIELDS(toLayer)
  STATE_BEHAVIOUR(SetRenderLayerState)

 private:
  std::vector<std::pair<Ref<SceneObject>, Layer>> m_previousLayers;
};

// Follows another object of the same parent with a delay.
class PositionAndRotationLag : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Views;
  float Smooth = 5;  // the higher, the more closely the object follows its target
  Ref<SceneObject> TargetTm;
  FIELDS(Smooth, TargetTm)
  COMPONENT(PositionAndRotationLag)

 private:
  void created() override;
  void lateUpdate() override;
  Vector3 m_localOffset;
};

// Interpolates direction and length separately: a position moves on an arc around (0, 0, 0).
Vector3 lerpAroundOrigin(Vector3 from, Vector3 to, float share);
}  // namespace PlayerView
