#pragma once
#include "engine/scene/vector.h"
#include "player/characters/fighter.h"

namespace GameLogic {
// Returns where this monster of the squad should stand to attack the boss. The leader and the boss stand on
// opposite sides of the street, since the camera looks north along it. The other two stand behind the gap
// between them and behind the boss's far shoulder, so that nobody hides the leader or the boss.
Vector3 placeAgainstBoss(const CharacterInstance& monster, const CharacterInstance& boss);
// Returns where a boss should stand that appears at this point of the street, so that there is room for the
// squad's leader.
Vector3 placeOfBoss(const CharacterInstance& boss, Vector3 point);
}  // namespace GameLogic
