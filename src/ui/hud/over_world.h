#pragma once
#include "engine/scene/scene_object.h"

namespace PlayerView {
// Moves an object of the HUD over a point of the 3D world, but not beyond the upper edge of the object's
// parent. Returns false if the point is behind the camera.
bool moveToWorldPoint(SceneObject&, Vector3 world);
}  // namespace PlayerView
