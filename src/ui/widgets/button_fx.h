#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/colour.h"

class SceneObject;

namespace PlayerView {
// Effects on a button. `Standard`: a skill is used. `Ultimate`: the strongest skill is used. `Unlock`:
// something has been unlocked. `Perks`: a perk was bought.
ENUM(FXType, Standard, Ultimate, Unlock, Perks)
// Plays the effect at the button's position. The effect is a child of `holder`, and is removed when it ends.
void playFXButton(FXType, SceneObject& button, SceneObject& holder, Colour tint = {});
}  // namespace PlayerView
