#include "fight/skills/aim.h"

#include <vector>

#include "fight/characters/action_scale.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/queries.h"
#include "fight/skills/skill.h"
#include "fight/skills/skill_parts.h"

namespace GameLogic {
namespace {
// Returns the areas ahead of the caster in which the skill looks for enemies before it moves the caster.
std::vector<data::TargetArea> areasAhead(const SkillParts& parts) {
  std::vector<data::TargetArea> areas;
  if (parts.sequences.empty()) return areas;
  for (auto& step : parts.sequences.front().steps) {
    for (auto& action : step.actions) {
      if (std::holds_alternative<data::action::MoveSelf>(action.data.m_values)) return areas;
      const auto* add = std::get_if<data::action::AddTargets>(&action.data.m_values);
      if (add && add->around == data::SourceSelectionType::Self &&
          includes(add->who, data::TargetSelectionType::Enemies) &&
          (add->area == data::TargetAreaType::Cone || add->position.z > 0))
        areas.push_back(*add);
    }
  }
  return areas;
}
}  // namespace

std::optional<Vector3> directionWithMoreEnemies(CharacterInstance& caster, const Skill& skill) {
  constexpr int boss = 1000;  // how many defenders, or clones of a boss, count as much as the boss
  const auto areas = areasAhead(skill.parts());
  if (areas.empty()) return {};
  const auto enemies = getCharacters(caster, data::TargetSelectionType::Enemies);
  const Vector3 here = caster.position();
  const float scale = actionSizeFactorOf(caster);
  const auto countReached = [&](Vector3 direction) {
    int count = 0;
    for (auto& area : areas) {
      const GroundArea ground = groundAreaFor(
          area, {.position = here, .rotation = Quaternion::looking(direction)}, direction, scale);
      for (auto& enemy : enemies)
        if (ground.reaches(enemy->position(), enemy->Radius()))
          count += enemy->IsBoss && !enemy->IsBossClone ? boss : 1;
    }
    return count;
  };
  const Vector3 facing = groundDirection({}, caster.Facing);
  int most = countReached(facing == Vector3{} ? caster.PhysicsBody->object().forward() : facing);
  std::optional<Vector3> best;
  for (auto& enemy : enemies) {
    const Vector3 direction = groundDirection(here, enemy->position());
    const int count = direction == Vector3{} ? 0 : countReached(direction);
    if (count <= most) continue;
    most = count;
    best = direction;
  }
  return best;
}
}  // namespace GameLogic
