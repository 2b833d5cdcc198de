#pragma once
#include "engine/motion/animator.h"
#include "engine/picture/cameras/camera.h"

// Components for cameras, and for objects that turn to a target or move with a camera. The game uses none of
// them yet.
namespace PlayerView {
// Turns the front of its object to the camera, or the back if `Reversed` is true.
class Billboard : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;
  Ref<::Camera> Camera;   // the camera to which the object turns; none: the camera of the fight
  bool Reversed = false;  // turns the back to the camera, as a WorldSprite needs it
  bool ManualUpdate = false;
  void turn();
  FIELDS(Camera, Reversed, ManualUpdate)
  COMPONENT(Billboard)

 private:
  void lateUpdate() override;
};

// Turns a flat beam around its own axis, so that its broad side faces the camera.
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

// Moves an object, such as a painted horizon, with a camera, but never up or down. Nothing uses it yet.
class Cyclorama : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;
  Ref<SceneObject> m_cameraTransform;
  FIELDS(m_cameraTransform)
  COMPONENT(Cyclorama)

 private:
  void lateUpdate() override;
};

// Plays the shaking animation of a camera. Nothing uses this class yet.
class CameraShake : public Component {
 public:
  Ref<Animator> CamerShakeAnimator;
  void ShakeCamera();
  FIELDS(CamerShakeAnimator)
  CALLS(ShakeCamera)
  COMPONENT(CameraShake)
};

// An image in the background of a camera's view. It follows the camera, but shifts slightly in the view when
// the camera moves.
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

// Makes an orthographic camera show the same width on all screens.
class CameraOrtographicSizeScaler : public Component {
 public:
  float RefenceAspectRatio = 16 / 9.f, ReferenceOrtographicSize = 7.68f;
  FIELDS(RefenceAspectRatio, ReferenceOrtographicSize)
  COMPONENT(CameraOrtographicSizeScaler)

 private:
  void update() override;
};
}  // namespace PlayerView
