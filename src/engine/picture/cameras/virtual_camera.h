#pragma once
#include "engine/scene/listed.h"

ENUM(CameraBody, Follow, Frame, Orbit)

// One way to look at the scene. Of all enabled ones, the one with the highest priority is live: CameraRig
// shows its view, and blends when another one becomes live.
class VirtualCamera : public Listed<VirtualCamera> {
 public:
  // The camera with the highest priority is live; of equal ones, the last that was enabled. Set it to 0 when
  // another camera should take over.
  int priority = 0;
  float fieldOfView = 40;  // degrees from the lower to the upper edge
  float blendTime = 1;     // seconds that the change from the last camera takes; 0: none

  // Follow: the camera stands at `offset` from `follow`, and turns to `lookAt`.
  // Frame: it keeps its rotation, and stands where `lookAt`, a TargetGroup or one object, fills the view.
  // Orbit: like Follow, but it stands on one of three rings around `follow`, or between them.
  CameraBody body = CameraBody::Follow;
  Ref<SceneObject> follow, lookAt;
  Vector3 offset{0, 10, 13};
  float followTime = 0;              // seconds in which the camera nearly catches up with `follow`
  float frameFill = 0.8f;            // share of the screen's smaller side that `lookAt` fills
  float nearest = 4, farthest = 60;  // limits for the distance from `lookAt`

  float heading = 0;  // degrees by which the camera has gone round `follow`
  // Most units that the camera stands to the left or right of `follow`. If `offset` would lead farther, most
  // of the rest is added to the height.
  float widest = 1000;

  // Three rings around `follow`: their radius, and their height above it.
  Vector2 topOrbit{2, 5}, middleOrbit{6, 2.5f}, bottomOrbit{3, 0.5f};
  float rise = 0.5f;  // 0: the camera is on the lowest ring, 1: on the highest

  // Where `lookAt` appears on the screen, in shares from the upper left corner. It moves freely within the
  // dead zone around that point. Outside, the camera turns after it, so that it never leaves the soft zone.
  Vector2 screen{0.5f, 0.5f}, deadZone{0, 0}, softZone{0.8f, 0.8f};
  float turnTime = 0.5f;

  float shake = 0;  // 1: moves the view a little, 10: an earthquake

  void jump() { m_fresh = true; }           // the next look() takes its final view at once, not smoothly
  void look(double seconds, float aspect);  // moves the camera's object; CameraRig calls this once a frame

  void enabled() override;

  FIELDS(priority, fieldOfView, blendTime, body, follow, lookAt, offset, followTime, frameFill, nearest,
         farthest, topOrbit, middleOrbit, bottomOrbit, heading, widest, rise, screen, deadZone, softZone,
         turnTime, shake)
  COMPONENT(VirtualCamera)

 private:
  Vector3 offsetFromTarget() const;
  void followTarget(double seconds);
  void turnToTarget(double seconds, float aspect);
  void frameTarget(double seconds, float aspect);

  bool m_fresh = true;
  Vector3 m_followed;
  float m_away = 0;
};
