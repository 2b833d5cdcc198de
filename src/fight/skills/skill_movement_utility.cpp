#include "fight/skills/skill_movement_utility.h"

#include "fight/characters/physics_body.h"
#include "fight/commands/character_control.h"

namespace GameLogic::SkillMovementUtility {
void Move(Vector3 sourcePosition, CharacterInstance& target, float speed, float dragPerSecond) {
  const Vector3 away = groundDirection(sourcePosition, target.position());
  target.PhysicsBody->start(CmdPushCharacter(target, away * speed, dragPerSecond));
}
void MoveGroup(Vector3 sourcePosition, const std::vector<Fighter>& targets, float speed,
               float dragPerSecond) {
  for (auto& target : targets) Move(sourcePosition, *target, speed, dragPerSecond);
}
}  // namespace GameLogic::SkillMovementUtility
