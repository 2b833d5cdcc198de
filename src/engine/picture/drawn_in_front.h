#pragma once
#include "engine/scene/ref.h"
#include "engine/scene/scene_object.h"

// The object that is drawn, with everything below it, as if it stood nearer to the camera; null: none. Its
// place and size in the picture stay the same, but it covers what is up to half as far from the camera.
inline Ref<SceneObject>& drawnInFront() {
  static Ref<SceneObject> front;
  return front;
}
