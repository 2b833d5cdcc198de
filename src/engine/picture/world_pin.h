#pragma once
#include "engine/picture/cameras/camera.h"

// Keeps an object of a full screen where a place in the world is seen: numbers over the fight, the health of
// a boss. It is sharp at any distance, and nothing in the world hides it.
class WorldPin : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Marks;

  Ref<Camera> camera;       // none: the first that draws
  Ref<SceneObject> target;  // none: the place alone
  Vector3 place;            // beside the target
  float distance = 0;       // as large as it is written when it is so far away; 0: always

  void lateUpdate() override;
  FIELDS(camera, target, place, distance)
  COMPONENT(WorldPin)
};
