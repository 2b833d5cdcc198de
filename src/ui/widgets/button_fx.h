#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/colour.h"

class SceneObject;

namespace PlayerView {
// Effects on the buttons of skills, perks and squad stats.
ENUM(FXType, Standard, Ultimate, Unlock, Perks)
// Plays the effect over the button, as a child of `holder`.
void playFXButton(FXType, SceneObject& button, SceneObject& holder, Colour tint = {});
}  // namespace PlayerView
