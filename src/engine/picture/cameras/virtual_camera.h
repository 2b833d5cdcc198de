#pragma once
#include "engine/scene/listed.h"

ENUM(CameraBody, Follow, Frame, Orbit)

// A way to look at something. Of all that are enabled the one with the highest priority is live: the
// CameraRig shows what it sees, and blends when another takes over.
class VirtualCamera : public Listed<VirtualCamera> {
 public:
  int priority = 0;        // 0 is released; of equals the one that came last is live
  float fieldOfView = 40;  // degrees from the lower to the upper edge
  float blendTime = 1;     // seconds until the picture has come over from the one before; 0 cuts

  // Follow: stands at an offset from what it follows, and turns towards what it looks at.
  // Frame: keeps its rotation, and stands where what it looks at, a TargetGroup or one thing, fills the view.
  // Orbit: as Follow, but on one of three rings round what it follows, or between them.
  CameraBody body = CameraBody::Follow;
  Ref<SceneObject> follow, lookAt;
  Vector3 offset{0, 10, 13};
  float followTime = 0;              // seconds in which it has nearly caught up
  float frameFill = 0.8f;            // the share of the view's smaller side that the group fills
  float nearest = 4, farthest = 60;  // away from the group

  float heading = 0;    // degrees by which it has gone round what it follows
  float widest = 1000;  // units aside: what it loses there on its way round, it gains in height

  Vector2 topOrbit{2, 5}, middleOrbit{6, 2.5f}, bottomOrbit{3, 0.5f};  // away and above
  float rise = 0.5f;                                                   // 0 the lowest ring, 1 the highest

  // Where the target stands on the screen, from the upper left corner. In the dead zone around that point it
  // moves freely, from there the camera turns after it, and it never leaves the soft zone.
  Vector2 screen{0.5f, 0.5f}, deadZone{0, 0}, softZone{0.8f, 0.8f};
  float turnTime = 0.5f;

  float shake = 0;  // strength; 1 moves the picture a little, 10 is an earthquake

  void jump() { m_fresh = true; }           // the next look is at once where it wants to be
  void look(double seconds, float aspect);  // moves its object; the rig calls this once a frame

  void enabled() override;

  FIELDS(priority, fieldOfView, blendTime, body, follow, lookAt, offset, followTime, frameFill, nearest,
         farthest, topOrbit, middleOrbit, bottomOrbit, heading, widest, rise, screen, deadZone, softZone,
         turnTime, shake)
  COMPONENT(VirtualCamera)

 private:
  Vector3 besideTarget() const;
  void stand(double seconds);
  void aim(double seconds, float aspect);
  void frame(double seconds, float aspect);

  bool m_fresh = true;
  Vector3 m_followed;
  float m_away = 0;
};
