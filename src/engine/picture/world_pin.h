#pragma once
#include "engine/picture/cameras/camera.h"

// Keeps a screen's object over a place in the world. The game does not use it yet.
class WorldPin : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;

  Ref<Camera> camera;  // the camera that shows the world; empty: the enabled camera with the lowest order
  Ref<SceneObject> target;  // the object to which `place` is relative; empty: the world
  Vector3 place;            // position in the world, or relative to `target`
  float distance = 0;       // metres from the camera at which the size is normal; 0: it is always normal

  void lateUpdate() override;
  FIELDS(camera, target, place, distance)
  COMPONENT(WorldPin)
};
