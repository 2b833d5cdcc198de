#pragma once
#include <optional>

#include "ai/behaviour.h"

namespace AiView {
// Returns the first skill that is ready, or none if its precondition is not met. Bosses keep some skills
// until their health is low.
std::optional<size_t> chooseSkill(const CharacterInstance&);
void useSkill(CharacterInstance&, size_t);
bool useAnySkill(CharacterInstance&);  // false if there is none to use now

// Uses the skill after a charge time, in which the player sees it coming and can interrupt it. A charge time
// of 0 uses it at once.
Routine<> PerformSkillAfterDelay(Fighter, size_t skill, float chargeTime, float castTime);
// Starts PerformSkillAfterDelay() in the slot for the first skill that is ready, with the times of
// SkillBreakConfig. Returns false, and starts nothing, if no skill is ready or the slot is still running.
bool chargeAnySkill(CharacterInstance&, RoutineHandle& slot);
}  // namespace AiView
