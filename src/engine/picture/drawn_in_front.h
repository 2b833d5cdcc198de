#pragma once
#include "engine/scene/ref.h"
#include "engine/scene/scene_object.h"

// The object that is drawn over others that stand up to a quarter nearer to the camera, with everything below
// it. Null: none.
inline Ref<SceneObject>& drawnInFront() {
  static Ref<SceneObject> object;
  return object;
}
