#pragma once
#include "engine/picture/cameras/camera.h"
#include "engine/picture/cameras/virtual_camera.h"
#include "engine/screens/part.h"

// Cameras that move so that their target, such as the monster behind its menu, fills a rectangle of the
// screen.
namespace PlayerView {
// A target in the 3D world that the camera of an AAvatarFrame shows in a rectangle of the screen.
class AAvatarFrameTarget : public Component {
 public:
  virtual Vector2 Bounds() const = 0;  // width and height of the area that the camera must show, in metres
  virtual Vector3 GetTargetPosition() const = 0;
};

class AvatarFrameTarget : public AAvatarFrameTarget {
 public:
  Vector2 m_bounds{4, 5};
  Vector3 m_offset;  // middle of the area that the camera must show, in this object's coordinates
  Vector2 Bounds() const override { return m_bounds; }
  Vector3 GetTargetPosition() const override;
  FIELDS(m_bounds, m_offset)
  COMPONENT(AvatarFrameTarget)
};

// A target for a camera, with a position and size between those of two other targets. No scene uses it yet.
class AvatarFrameTargetLerped : public AAvatarFrameTarget {
 public:
  Ref<AAvatarFrameTarget> m_targetA, m_targetB;
  float Alpha = 0;  // share of m_targetB in the blend: 0 is m_targetA alone, 1 is m_targetB alone
  Vector2 Bounds() const override;
  Vector3 GetTargetPosition() const override;
  FIELDS(m_targetA, m_targetB, Alpha)
  COMPONENT(AvatarFrameTargetLerped)
};

class AAvatarFrame : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Aims;
  // The camera shows `Target` in the middle of the rectangle that `m_frame` has on the screen.
  Ref<SceneObject> m_frame;
  Ref<AAvatarFrameTarget> Target;

 protected:
  // Where the target appears on the screen, and how far the camera is from it.
  struct Framing {
    Vector2 screen;  // the middle of `Target`, in shares of the screen from the upper left corner
    float distance = 0;
    // How far the middle of `Target` lies to the right of the camera's line of sight, and above it, in
    // metres.
    Vector2 offset;
  };
  Framing CalculateFramingAndOffset(float fovY, float aspect) const;
};

class AvatarFrameCamera : public AAvatarFrame {
 public:
  Ref<Camera> m_camera;
  Quaternion m_targetRotation;
  FIELDS(m_frame, Target, m_camera, m_targetRotation)
  COMPONENT(AvatarFrameCamera)

 private:
  void lateUpdate() override;
};

// Moves a VirtualCamera so that its target fills a rectangle of the screen. No scene uses this class yet.
class AvatarFrameVirtualCam : public AAvatarFrame {
 public:
  Ref<VirtualCamera> m_virtualCamera;
  Vector2 m_targetRotation;  // direction in which the camera looks: pitch and yaw, in degrees
  FIELDS(m_frame, Target, m_virtualCamera, m_targetRotation)
  COMPONENT(AvatarFrameVirtualCam)

 private:
  void lateUpdate() override;
};

// Keeps a target in a rectangle of the screen while the camera moves around it. No scene uses this class yet.
class AvatarFrameFreeLook : public AAvatarFrame {
 public:
  Ref<VirtualCamera> m_freeLookCamera;
  FIELDS(m_frame, Target, m_freeLookCamera)
  COMPONENT(AvatarFrameFreeLook)

 private:
  void lateUpdate() override;
  float m_angle = 0;  // horizontal angle between the camera's direction and the target, in degrees
};
}  // namespace PlayerView
