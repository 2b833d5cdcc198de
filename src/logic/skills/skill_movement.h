#pragma once
#include "logic/characters/character_instance.h"

namespace GameLogic {
// Along the ground, away from a point; less than 0 draws near.
void Push(Vector3 source, CharacterInstance& target, float speed, float dragPerSecond);
}  // namespace GameLogic
