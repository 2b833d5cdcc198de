#pragma once
#include "logic/characters/character_instance.h"

namespace GameLogic {
// Pushes the target along the ground, away from a point. With a speed below 0 it pulls the target there.
void Push(Vector3 source, CharacterInstance& target, float speed, float dragPerSecond);
}  // namespace GameLogic
