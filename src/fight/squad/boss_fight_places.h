#pragma once
#include "engine/scene/vector.h"
#include "player/characters/fighter.h"

namespace GameLogic {
// Returns where this monster of the squad should stand to attack the boss: between the boss and the camera,
// which looks north along the street. The leader is in the middle of the squad.
Vector3 placeAgainstBoss(const CharacterInstance& monster, const CharacterInstance& boss);
// Returns where a boss should stand that appears at this point of the street, so that there is room for the
// squad's leader.
Vector3 placeOfBoss(const CharacterInstance& boss, Vector3 point);
}  // namespace GameLogic
