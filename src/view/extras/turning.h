#pragma once
#include "engine/motion/animator.h"
#include "engine/picture/cameras/camera.h"

// What turns, moves or frames itself by a camera. Templates carry them.
namespace PlayerView {
// Looks at the camera, or away from it as texts do.
class Billboard : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;
  Ref<::Camera> Camera;  // none: the one that draws the fight
  bool Reversed = false, ManualUpdate = false;
  void turn();
  FIELDS(Camera, Reversed, ManualUpdate)
  COMPONENT(Billboard)

 private:
  void lateUpdate() override;
};

// A flat beam along its own forward direction, as broad as can be for the camera.
class BeamBillboard : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;
  Ref<::Camera> m_camera;
  Ref<SceneObject> m_billboard;
  FIELDS(m_camera, m_billboard)
  COMPONENT(BeamBillboard)

 private:
  void lateUpdate() override;
};

class LookAt : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;
  Ref<SceneObject> m_target;
  FIELDS(m_target)
  COMPONENT(LookAt)

 private:
  void lateUpdate() override;
};

// Stays below the camera, at its own height.
class Cyclorama : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;
  Ref<SceneObject> m_cameraTransform;
  FIELDS(m_cameraTransform)
  COMPONENT(Cyclorama)

 private:
  void lateUpdate() override;
};

// Shakes a camera that has an animation for it. Buttons and clips can ask for it.
class CameraShake : public Component {
 public:
  Ref<Animator> CamerShakeAnimator;
  void ShakeCamera();
  FIELDS(CamerShakeAnimator)
  CALLS(ShakeCamera)
  COMPONENT(CameraShake)
};

// A picture far behind all that its camera sees. It moves a little against the camera.
class CameraBackdrop : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;
  Sprite BackdropSprite;
  float DistanceFromCamera = 100, BackdropScale = 13, ParallaxFactor = 0.2f;
  void reset();
  FIELDS(BackdropSprite, DistanceFromCamera, BackdropScale, ParallaxFactor)
  COMPONENT(CameraBackdrop)

 private:
  void enabled() override;
  void lateUpdate() override;
  void disabled() override;
  void destroyed() override;
  Ref<SceneObject> m_child;
  Quaternion m_rotation;
  Vector3 m_prevFrameLocalPosition;
  Vector2 m_parallaxOffset;
};

// Keeps what an orthographic camera sees as wide as on the screen that it was made for.
class CameraOrtographicSizeScaler : public Component {
 public:
  float RefenceAspectRatio = 16 / 9.f, ReferenceOrtographicSize = 7.68f;
  FIELDS(RefenceAspectRatio, ReferenceOrtographicSize)
  COMPONENT(CameraOrtographicSizeScaler)

 private:
  void update() override;
};
}  // namespace PlayerView
