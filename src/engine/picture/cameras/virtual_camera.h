#pragma once
#include "engine/scene/listed.h"

// How a VirtualCamera finds its place.
ENUM(CameraBody,
     Follow,  // stands at `offset` from `follow`, and turns to `lookAt`
     Frame,   // keeps its rotation, and stands so that `lookAt` fills the view
     Orbit)   // stands on a ring around `follow`, and turns to `lookAt`; only tests use this

// One of several views of the scene, between which CameraRig chooses.
class VirtualCamera : public Listed<VirtualCamera> {
 public:
  // The enabled camera with the highest priority shows the scene.
  int priority = 0;
  float fieldOfView = 40;  // degrees from the lower to the upper edge
  float blendTime = 1;     // seconds that the change from the last camera takes; 0: the view changes at once

  CameraBody body = CameraBody::Follow;
  Ref<SceneObject> follow, lookAt;  // an object with a TargetGroup stands for all members of the group
  Vector3 offset{0, 10, 13};
  float followTime = 0;  // seconds for 99 % of the way to the target; 0: the camera moves at once
  // If `body` is Frame: the share of the screen's smaller side that `lookAt` fills.
  float frameFill = 0.8f;
  float nearest = 4, farthest = 60;  // limits of the distance to `lookAt` in metres, for CameraBody::Frame

  float heading = 0;    // degrees by which the camera is turned around `follow`, from north to east
  float widest = 1000;  // limit in metres west and east of `follow`; the camera rises instead of crossing it

  // Rings around `follow` for CameraBody::Orbit: x is the radius, y the height.
  Vector2 topOrbit{2, 5}, middleOrbit{6, 2.5f}, bottomOrbit{3, 0.5f};
  float rise = 0.5f;  // height if `body` is Orbit: 0 is `bottomOrbit`, 0.5 `middleOrbit`, 1 `topOrbit`

  // Where `lookAt` appears on the screen, in shares from the upper left corner.
  Vector2 screen{0.5f, 0.5f};
  Vector2 deadZone{0, 0};        // size of the area in which `lookAt` can move without turning the camera
  Vector2 softZone{0.8f, 0.8f};  // size of the screen area, in shares, in which the camera keeps `lookAt`
  float turnTime = 0.5f;

  float shake = 0;  // 0: the view does not shake, 1: it shakes a little, 10: an earthquake

  void jumpToTarget() { m_fresh = true; }  // the next look() moves the camera at once, not smoothly
  void look(double dt, float aspect);      // moves the camera's object; CameraRig calls this once a frame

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
