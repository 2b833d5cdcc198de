#pragma once
#include <optional>

#include "ai/behaviour.h"

namespace AiView {
// Returns the index of the skill to use now; none if the character must wait.
std::optional<size_t> chooseSkill(const CharacterInstance&);
void useSkill(CharacterInstance&, size_t);
// Uses the skill that chooseSkill() returns. Returns false if there is none.
bool useAnySkill(CharacterInstance&);

// Charges a skill, which the player can interrupt, and then uses it.
Routine<> PerformSkillAfterDelay(Fighter, size_t skill, float chargeTime, float castTime);
// Starts to charge a skill; returns false if none can be charged now.
bool chargeAnySkill(CharacterInstance&, RoutineHandle& slot);
}  // namespace AiView
