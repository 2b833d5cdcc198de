#pragma once
#include <vector>

#include "engine/motion/state_behaviour.h"
#include "engine/scene/component.h"
#include "engine/scene/curve.h"
#include "engine/scene/layers.h"

// What a state of an animation graph can do with its whole character. Of several graphs that move one
// character in step, only the first does it.
namespace PlayerView {
// Says where something leads.
class BasePositionProvider : public Component {
 public:
  virtual Vector3 GetPosition() = 0;
};

// Somewhere on a level before the camera of the fight.
class RandomCameraPlanePositionProvider : public BasePositionProvider {
 public:
  float distanceToCamera = 0;  // beyond its nearest plane
  Vector3 GetPosition() override;
  FIELDS(distanceToCamera)
  COMPONENT(RandomCameraPlanePositionProvider)
};

// Leads it from where it stands to the place that its position provider gives.
class TranslationAnimationState : public StateBehaviour {
 public:
  Curve translationCurve;  // the share of the way, by the state's own progress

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
  Curve animationCurve;  // times that, by the state's own progress

  void updated(Animator&, int layer) override;
  FIELDS(targetScale, animationCurve)
  STATE_BEHAVIOUR(ScaleAnimationState)
};

// As long as the state lasts, cameras and queries see it on another layer.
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

// Trails behind another object of the same parent.
class PositionAndRotationLag : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Views;
  float Smooth = 5;  // of the way a second
  Ref<SceneObject> TargetTm;
  FIELDS(Smooth, TargetTm)
  COMPONENT(PositionAndRotationLag)

 private:
  void created() override;
  void lateUpdate() override;
  Vector3 m_localOffset;
};

// Between two points as seen from the origin: direction and length change each on their own.
Vector3 swing(Vector3 from, Vector3 to, float share);
}  // namespace PlayerView
