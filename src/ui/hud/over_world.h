#pragma once
#include "engine/scene/scene_object.h"

namespace PlayerView {
// Puts an object of a screen where the player sees a place of the city. False if that lies behind him.
bool moveToWorldPoint(SceneObject&, Vector3 world);
}  // namespace PlayerView
