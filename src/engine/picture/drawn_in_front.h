#pragma once
#include "engine/scene/ref.h"
#include "engine/scene/scene_object.h"

// An object that is drawn, with everything below it, as if it stood nearer to the camera. Its place and size
// in the picture stay the same, but it covers others that are really before it.
struct DrawnInFront {
  Ref<SceneObject> object;  // null: none
  float share = 0;          // 0 to 1: at 1, it covers others that are up to a quarter nearer to the camera
};

inline DrawnInFront& drawnInFront() {
  static DrawnInFront front;
  return front;
}
