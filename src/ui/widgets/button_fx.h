#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/colour.h"

class SceneObject;

namespace PlayerView {
// What bursts from a button: a skill that is let go, the strongest one, something that has opened, and a perk
// that was bought.
ENUM(FXType, Standard, Ultimate, Unlock, Perks)
// It stands in `holder`, where the button is, and goes by itself.
void playFXButton(FXType, SceneObject& button, SceneObject& holder, Colour tint = {});
}  // namespace PlayerView
