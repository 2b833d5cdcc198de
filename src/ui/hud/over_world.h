#pragma once
#include "engine/scene/scene_object.h"

namespace GameLogic {
class CharacterInstance;
}

namespace PlayerView {
// Moves an object of the HUD over a point of the 3D world, but not beyond the upper edge of the object's
// parent. Returns false if the point is behind the camera.
bool moveToWorldPoint(SceneObject&, Vector3 world);
// Whether the player's monster stands before this place, at which a mark of the character belongs. The mark
// would lie on the monster, and seem to be the monster's own. Always false for marks of the player's
// characters and of bosses.
bool isBehindMonster(const GameLogic::CharacterInstance&, Vector3 place);
}  // namespace PlayerView
