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
      if (std::holds_alternative<data::SkillAction_MoveSelf>(action.data.m_values)) return areas;
      const auto* add = std::get_if<data::SkillAction_AddTargets>(&action.data.m_values);
      if (add && add->around == data::SourceSelectionType::Self &&
          includes(add->who, data::TargetSelectionType::Enemies) &&
          (add->area == data::TargetAreaType::Cone || add->position.z > 0))
        areas.push_back(*add);
    }
  }
  return areas;
}

// How many enemies a skill reaches in one direction. A boss counts more than all others together.
struct Reached {
  int bosses = 0, others = 0;  // `others` includes the clones of a boss
  auto operator<=>(const Reached&) const = default;
};
}  // namespace

std::optional<Vector3> directionWithMoreEnemies(CharacterInstance& caster, const Skill& skill) {
  const auto areas = areasAhead(skill.parts());
  if (areas.empty()) return {};
  const auto enemies = getCharacters(caster, data::TargetSelectionType::Enemies);
  const Vector3 here = caster.position();
  const float scale = actionSizeFactorOf(caster);
  const auto countReached = [&](Vector3 direction) {
    Reached reached;
    for (auto& area : areas) {
      const GroundArea ground = groundAreaFor(
          area, {.position = here, .rotation = Quaternion::looking(direction)}, direction, scale);
      for (auto& enemy : enemies) {
        if (ground.reaches(enemy->position(), enemy->Radius()))
          ++(enemy->IsBoss && !enemy->IsBossClone ? reached.bosses : reached.others);
      }
    }
    return reached;
  };
  const Vector3 facing = groundDirection({}, caster.Facing);
  Reached most = countReached(facing == Vector3{} ? caster.PhysicsBody->object().forward() : facing);
  std::optional<Vector3> best;
  for (auto& enemy : enemies) {
    const Vector3 direction = groundDirection(here, enemy->position());
    const Reached reached = direction == Vector3{} ? Reached() : countReached(direction);
    if (reached <= most) continue;
    most = reached;
    best = direction;
  }
  return best;
}
}  // namespace GameLogic
