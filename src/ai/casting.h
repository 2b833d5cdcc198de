#pragma once
#include <optional>

#include "ai/behaviour.h"

namespace AiView {
// Returns the index of the skill that the character should use now, or none if it must wait.
std::optional<size_t> chooseSkill(const CharacterInstance&);
void useSkill(CharacterInstance&, size_t);
// Uses the skill that chooseSkill() returns. Returns false if there is none.
bool useAnySkill(CharacterInstance&);

// Uses the skill after `chargeTime` seconds, unless the character is dead, stunned or silenced then. If
// `castTime` is 0, uses it at once.
Routine<> PerformSkillAfterDelay(Fighter, size_t skill, float chargeTime, float castTime);
// Starts to charge a skill. Returns false if none is ready, or while `slot` still runs, because the last one
// is not charged yet.
bool chargeAnySkill(CharacterInstance&, RoutineHandle& slot);
}  // namespace AiView
