#pragma once
#include "fight/characters/character_instance.h"

namespace GameLogic {
// Pushes the target along the ground, away from `source`. A speed below 0 pulls it towards `source`.
void Push(Vector3 source, CharacterInstance& target, float speed, float dragPerSecond);
}  // namespace GameLogic
