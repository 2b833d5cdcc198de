#pragma once
#include <optional>

#include "ai/behaviour.h"

namespace AiView {
// The first skill that is ready, if what it asks for holds: a boss saves some of them until he is weak
// enough.
std::optional<size_t> chooseSkill(const CharacterInstance&);
void useSkill(CharacterInstance&, size_t);
bool useAnySkill(CharacterInstance&);  // false if there is none to use now

// Charges the skill, so that everybody sees what is coming and can break it, and then uses it. Without a time
// to charge it comes at once.
Routine<> PerformSkillAfterDelay(Fighter, size_t skill, float chargeTime, float castTime);
// With the times of its kind. Nothing to choose: false, and nothing begins.
bool chargeAnySkill(CharacterInstance&, RoutineHandle& slot);
}  // namespace AiView
