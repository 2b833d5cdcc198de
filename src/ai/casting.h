#pragma once
#include <optional>

#include "ai/behaviour.h"

namespace AiView {
// Returns the index of the first skill that has cooled down. Returns none if there is no such skill or its
// precondition is not fulfilled. Bosses keep some skills until their health is low.
std::optional<size_t> chooseSkill(const CharacterInstance&);
void useSkill(CharacterInstance&, size_t);
bool useAnySkill(CharacterInstance&);  // uses the skill from chooseSkill(); returns false if that is none

// Uses the skill after a charge time. Meanwhile the player sees the skill coming and can interrupt it. With a
// charge time of 0 the skill is used at once.
Routine<> PerformSkillAfterDelay(Fighter, size_t skill, float chargeTime, float castTime);
// Starts PerformSkillAfterDelay() for the skill from chooseSkill(), with the times in SkillBreakConfig.
// `slot` then holds the routine. Returns false, and starts nothing, if no skill is ready or the routine in
// `slot` is still running.
bool chargeAnySkill(CharacterInstance&, RoutineHandle& slot);
}  // namespace AiView
