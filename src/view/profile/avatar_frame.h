#pragma once
#include "engine/picture/cameras/camera.h"
#include "engine/picture/cameras/virtual_camera.h"
#include "engine/screens/part.h"

// Cameras that stand where somebody fills a rectangle of a screen, as a monster behind its menu does.
namespace PlayerView {
// What shall fill it.
class AAvatarFrameTarget : public Component {
 public:
  virtual Vector2 Bounds() const = 0;  // width and height in the world
  virtual Vector3 GetTargetPosition() const = 0;
};

class AvatarFrameTarget : public AAvatarFrameTarget {
 public:
  Vector2 m_bounds{4, 5};
  Vector3 m_offset;  // of its middle from the object, which may be turned
  Vector2 Bounds() const override { return m_bounds; }
  Vector3 GetTargetPosition() const override;
  FIELDS(m_bounds, m_offset)
  COMPONENT(AvatarFrameTarget)
};

// On its way from one to another.
class AvatarFrameTargetLerped : public AAvatarFrameTarget {
 public:
  Ref<AAvatarFrameTarget> m_targetA, m_targetB;
  float Alpha = 0;  // 0 is A, 1 is B
  Vector2 Bounds() const override;
  Vector3 GetTargetPosition() const override;
  FIELDS(m_targetA, m_targetB, Alpha)
  COMPONENT(AvatarFrameTargetLerped)
};

class AAvatarFrame : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Aims;
  Ref<SceneObject> m_frame;  // of a screen
  Ref<AAvatarFrameTarget> Target;

 protected:
  // Where its middle is seen, from the upper left corner, and how far away it stands.
  struct Framing {
    Vector2 screen;
    float distance = 0;
    Vector2 offset;  // of that middle from the axis of the view, at that distance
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

// The same for a virtual camera, which others may follow on.
class AvatarFrameVirtualCam : public AAvatarFrame {
 public:
  Ref<VirtualCamera> m_virtualCamera;
  Vector2 m_targetRotation;  // pitch and yaw
  FIELDS(m_frame, Target, m_virtualCamera, m_targetRotation)
  COMPONENT(AvatarFrameVirtualCam)

 private:
  void lateUpdate() override;
};

// For one that a finger leads round its target: it looks past it, and goes round as far as that turns it.
class AvatarFrameFreeLook : public AAvatarFrame {
 public:
  Ref<VirtualCamera> m_freeLookCamera;
  FIELDS(m_frame, Target, m_freeLookCamera)
  COMPONENT(AvatarFrameFreeLook)

 private:
  void lateUpdate() override;
  float m_angle = 0;  // degrees from the middle of the view to that of the rectangle
};
}  // namespace PlayerView
