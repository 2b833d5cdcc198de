#pragma once
#include <optional>

#include "engine/scene/vector.h"

namespace GameLogic {
class CharacterInstance;
class Skill;

// Returns the direction in which the skill reaches most enemies. A boss counts more than all others. Returns
// nothing if the skill does not strike ahead, or if the caster already faces the right way.
std::optional<Vector3> directionWithMoreEnemies(CharacterInstance& caster, const Skill&);
}  // namespace GameLogic
