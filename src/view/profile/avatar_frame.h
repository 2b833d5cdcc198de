#pragma once
#include "engine/picture/cameras/camera.h"
#include "engine/picture/cameras/virtual_camera.h"
#include "engine/screens/part.h"

// Cameras that let their target fill a rectangle of the screen.
namespace PlayerView {
// Something that can fill the rectangle of an AAvatarFrame.
class AAvatarFrameTarget : public Component {
 public:
  virtual Vector2 Bounds() const = 0;  // width and height that must fit into the frame, in metres
  virtual Vector3 GetTargetPosition() const = 0;
};

class AvatarFrameTarget : public AAvatarFrameTarget {
 public:
  Vector2 m_bounds{4, 5};
  Vector3 m_offset;  // from the object to the target's middle; rotates with the object
  Vector2 Bounds() const override { return m_bounds; }
  Vector3 GetTargetPosition() const override;
  FIELDS(m_bounds, m_offset)
  COMPONENT(AvatarFrameTarget)
};

// A target between two others, in position and size. No scene uses it yet.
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
  Ref<SceneObject> m_frame;  // rectangle of the screen that `Target` fills
  Ref<AAvatarFrameTarget> Target;

 protected:
  // Where the target appears on the screen, and how far the camera is from it.
  struct Framing {
    Vector2 screen;  // the middle of `Target`, in shares of the screen from the upper left corner
    float distance = 0;
    Vector2 offset;  // metres from the camera's line of sight to the middle of `Target`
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

// Lets a VirtualCamera's target fill a rectangle of the screen. Not used yet.
class AvatarFrameVirtualCam : public AAvatarFrame {
 public:
  Ref<VirtualCamera> m_virtualCamera;
  Vector2 m_targetRotation;  // direction in which the camera looks: pitch and yaw, in degrees
  FIELDS(m_frame, Target, m_virtualCamera, m_targetRotation)
  COMPONENT(AvatarFrameVirtualCam)

 private:
  void lateUpdate() override;
};

// Keeps a target in a rectangle of the screen while the camera moves around it. No scene uses it yet.
class AvatarFrameFreeLook : public AAvatarFrame {
 public:
  Ref<VirtualCamera> m_freeLookCamera;
  FIELDS(m_frame, Target, m_freeLookCamera)
  COMPONENT(AvatarFrameFreeLook)

 private:
  void lateUpdate() override;
  float m_angle = 0;  // degrees by which the camera now looks past the target, to show it in `m_frame`
};
}  // namespace PlayerView
