#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/colour.h"

class SceneObject;

namespace PlayerView {
// Effects on the buttons of skills, perks and squad stats. `Ultimate`: for the strongest skill or the last
// level.
ENUM(FXType, Standard, Ultimate, Unlock, Perks)
// Plays the effect at the button's position. The effect is a child of `holder`, and is removed when it ends.
void playFXButton(FXType, SceneObject& button, SceneObject& holder, Colour tint = {});
}  // namespace PlayerView
