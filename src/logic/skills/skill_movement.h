#pragma once
#include "logic/characters/character_instance.h"

namespace GameLogic {
// Pushes the target away from `source`, or towards it if `speed` is below 0.
void Push(Vector3 source, CharacterInstance& target, float speed, float dragPerSecond);
}  // namespace GameLogic
