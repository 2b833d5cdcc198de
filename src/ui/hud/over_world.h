#pragma once
#include "engine/scene/scene_object.h"

namespace PlayerView {
// Moves an object of the HUD to where a point of the 3D world is visible. Returns false if the point is
// behind the camera.
bool moveToWorldPoint(SceneObject&, Vector3 world);
}  // namespace PlayerView
