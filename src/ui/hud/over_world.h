#pragma once
#include "engine/scene/scene_object.h"

namespace PlayerView {
// Moves a HUD object over a 3D point; returns false if that is behind the camera.
bool moveToWorldPoint(SceneObject&, Vector3 world);
}  // namespace PlayerView
