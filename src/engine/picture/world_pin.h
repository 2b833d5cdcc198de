#pragma once
#include "engine/picture/cameras/camera.h"

// Keeps an object of a screen over a position in the world. Only tests and content/Gallery use this so far.
class WorldPin : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;

  Ref<Camera> camera;  // the camera that shows the world; empty: the enabled camera with the lowest order
  Ref<SceneObject> target;  // the object to which `place` is relative; empty: the world
  Vector3 place;            // position in the world, or relative to `target`
  // Distance from the camera at which the object has its normal size. 0: it has this size at every distance.
  float distance = 0;

  void lateUpdate() override;
  FIELDS(camera, target, place, distance)
  COMPONENT(WorldPin)
};
