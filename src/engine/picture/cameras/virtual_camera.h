#pragma once
#include "engine/scene/listed.h"

ENUM(CameraBody, Follow, Frame, Orbit)

// One way to look at the scene. CameraRig shows the enabled VirtualCamera with the highest priority.
class VirtualCamera : public Listed<VirtualCamera> {
 public:
  // The enabled camera with the highest priority shows the scene; among equals, the last enabled one.
  int priority = 0;
  float fieldOfView = 40;  // degrees from the lower to the upper edge
  float blendTime = 1;     // seconds that the change from the last camera takes; 0: the view changes at once

  // Follow: the camera stands at `offset` from `follow`, and turns to `lookAt`.
  // Frame: it keeps its rotation, and stands so that `lookAt` fills the view.
  // Orbit: like Follow, but the camera stands on a ring around `follow`. Only tests use Orbit so far.
  CameraBody body = CameraBody::Follow;
  Ref<SceneObject> follow, lookAt;  // an object with a TargetGroup stands for its whole group
  Vector3 offset{0, 10, 13};
  // Seconds in which the camera covers 99 % of the way to its target; 0: it moves there at once.
  float followTime = 0;
  // If `body` is Frame: the share of the screen's smaller side that `lookAt` fills.
  float frameFill = 0.8f;
  float nearest = 4, farthest = 60;  // metres from `lookAt`; only used with CameraBody::Frame

  // Degrees by which the camera's position is turned around `follow`. Above 0: from north towards east.
  float heading = 0;
  // If `body` is Follow: the most metres that the camera may stand west or east of the scene's middle. Where
  // it would stand farther away, it stands higher instead.
  float widest = 1000;

  // If `body` is Orbit: rings on which the camera can stand. x: radius around `follow`; y: height above it.
  Vector2 topOrbit{2, 5}, middleOrbit{6, 2.5f}, bottomOrbit{3, 0.5f};
  float rise = 0.5f;  // height if `body` is Orbit: 0 is `bottomOrbit`, 0.5 `middleOrbit`, 1 `topOrbit`

  // Where `lookAt` appears on the screen, in shares from the upper left corner.
  Vector2 screen{0.5f, 0.5f};
  // The camera does not turn while `lookAt` stays within an area of this size, in shares of the screen.
  Vector2 deadZone{0, 0};
  Vector2 softZone{0.8f, 0.8f};  // size of the area that `lookAt` never leaves, in shares of the screen
  float turnTime = 0.5f;

  float shake = 0;  // 0: the view does not shake, 1: it shakes a little, 10: an earthquake

  // The next moveAndTurn() moves the camera at once, not smoothly.
  void jumpInNextMove() { m_fresh = true; }
  // Moves and turns the camera's object. CameraRig calls this in each frame while the camera is in use.
  void moveAndTurn(double dt, float aspect);

  void enabled() override;

  FIELDS(priority, fieldOfView, blendTime, body, follow, lookAt, offset, followTime, frameFill, nearest,
         farthest, topOrbit, middleOrbit, bottomOrbit, heading, widest, rise, screen, deadZone, softZone,
         turnTime, shake)
  COMPONENT(VirtualCamera)

 private:
  Vector3 offsetFromTarget() const;
  void followTarget(double dt);
  void turnToTarget(double dt, float aspect);
  void frameTarget(double dt, float aspect);

  bool m_fresh = true;
  Vector3 m_followed;
  float m_away = 0;
};
