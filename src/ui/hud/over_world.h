#pragma once
#include "engine/scene/scene_object.h"

namespace GameLogic {
class CharacterInstance;
}

namespace PlayerView {
// Moves an object of the HUD over a point of the 3D world, but not beyond the upper edge of the object's
// parent. Returns false if the point is behind the camera.
bool moveToWorldPoint(SceneObject&, Vector3 world);
// Whether a mark of the character at this place would lie on the player's monster, and seem to be the
// monster's own: the monster stands before the place, or the place is seen on the monster's face. Always
// false for marks of the player's characters and of bosses.
bool wouldLieOnMonster(const GameLogic::CharacterInstance&, Vector3 place);
}  // namespace PlayerView
