#pragma once
#include "engine/fields/fields.h"
#include "engine/scene/colour.h"

class SceneObject;

namespace PlayerView {
// Effects on a button. `Standard`: a skill is used, or a node of a skill tree gets a level. `Ultimate`: the
// strongest skill is used, or a node gets its last level. `Unlock`: a skill or a node has been unlocked.
// `Perks`: a perk or a level of a squad stat was bought.
ENUM(FXType, Standard, Ultimate, Unlock, Perks)
// Plays the effect at the button's position. The effect is a child of `holder`, and is removed when it ends.
void playFXButton(FXType, SceneObject& button, SceneObject& holder, Colour tint = {});
}  // namespace PlayerView
