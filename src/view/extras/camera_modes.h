#pragma once
#include "engine/scene/component.h"
#include "engine/scene/vector.h"
#include "player/characters/fighter.h"
#include "view/room/room_camera.h"

namespace PlayerView {
// Ways in which a camera can follow a character. Only content/Gallery/Cameras uses them so far.
ENUM(CameraMode, Follow, ZoomInOut, TargetEnemy, Behind, Predictive, Ultimate1)

class ICameraMode : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Aims;
  bool AutomaticUpdate = true;  // true: the camera moves in each frame; false: only when advance() is called

  virtual CameraMode Mode() const = 0;
  void advance(float seconds);
  void initialize(Ref<RoomCamera> roomCamera) { m_roomCamera = roomCamera; }
  virtual void setTarget(GameLogic::Fighter target) { m_target = target; }
  GameLogic::Fighter getTarget() const { return m_target; }

 protected:
  // Moves the camera by one step of `seconds`. Called only while getTarget() and its `PhysicsBody` exist.
  virtual void follow(float seconds) = 0;
  Vector3 offset() const { return m_roomCamera ? m_roomCamera->Offset : Vector3{}; }
  void glide(Vector3 to, float share);
  bool isTargetWhirling() const;

 private:
  void lateUpdate() override;
  GameLogic::Fighter m_target;
  Ref<RoomCamera> m_roomCamera;
};

// A camera that follows its target, and can rise to look over things that hide the target.
class FollowCameraMode : public ICameraMode {
 public:
  float FollowSpeed = 2;
  bool LookAtEnabled = true, ViewingPointCheckEnabled = true;
  CameraMode Mode() const override { return CameraMode::Follow; }
  void setTarget(GameLogic::Fighter) override;
  bool viewingPosCheck(Vector3 from);

  FIELDS(AutomaticUpdate, FollowSpeed, LookAtEnabled, ViewingPointCheckEnabled)
  COMPONENT(FollowCameraMode)

 private:
  void follow(float seconds) override;
  float m_relCameraPosMag = 0;
  Vector3 m_newPos;
};

// A camera that moves away from its target while the target runs, and comes nearer while it stands.
class ZoomInOutCameraMode : public ICameraMode {
 public:
  CameraMode Mode() const override { return CameraMode::ZoomInOut; }
  void setTarget(GameLogic::Fighter) override;
  FIELDS(AutomaticUpdate)
  COMPONENT(ZoomInOutCameraMode)

 private:
  void follow(float seconds) override;
  Vector3 m_velocityMovingAverage;
  float m_cumulativeMovement = 0;
};

// A camera that shows a character's enemy, or the character itself while it has no enemy.
class TargetEnemyCameraMode : public ICameraMode {
 public:
  CameraMode Mode() const override { return CameraMode::TargetEnemy; }
  FIELDS(AutomaticUpdate)
  COMPONENT(TargetEnemyCameraMode)

 private:
  void follow(float seconds) override;
};

// Keeps the camera high behind its target.
class BehindCameraMode : public ICameraMode {
 public:
  CameraMode Mode() const override { return CameraMode::Behind; }
  FIELDS(AutomaticUpdate)
  COMPONENT(BehindCameraMode)

 private:
  void follow(float seconds) override;
  Vector3 m_facingMovingAverage;
};

// Shows the street ahead of its target, in the direction in which the target looks.
class PredictiveCameraMode : public ICameraMode {
 public:
  CameraMode Mode() const override { return CameraMode::Predictive; }
  FIELDS(AutomaticUpdate)
  COMPONENT(PredictiveCameraMode)

 private:
  void follow(float seconds) override;
  Vector3 m_facingMovingAverage;
};

// Shows the street ahead of the camera's target. The camera stays at the same height when the target jumps.
class Ultimate1CameraMode : public ICameraMode {
 public:
  CameraMode Mode() const override { return CameraMode::Ultimate1; }
  void setTarget(GameLogic::Fighter) override;
  void ResetFacingMovingAverage() { m_facingMovingAverage = {}; }
  FIELDS(AutomaticUpdate)
  COMPONENT(Ultimate1CameraMode)

 private:
  void follow(float seconds) override;
  Vector3 m_velocityMovingAverage, m_facingMovingAverage;
};
}  // namespace PlayerView
