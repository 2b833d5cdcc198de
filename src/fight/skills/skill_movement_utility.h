#pragma once
#include "fight/characters/character_instance.h"

namespace GameLogic::SkillMovementUtility {
// Pushes the target along the ground, away from `sourcePosition`. A speed below 0 pulls it there.
void Move(Vector3 sourcePosition, CharacterInstance& target, float speed, float dragPerSecond);
void MoveGroup(Vector3 sourcePosition, const std::vector<Fighter>& targets, float speed, float dragPerSecond);
}  // namespace GameLogic::SkillMovementUtility
