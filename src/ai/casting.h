#pragma once
#include <optional>

#include "ai/behaviour.h"

namespace AiView {
// Returns the index of the first skill that has cooled down. Leaves out a boss's skill while the boss's
// health is too high for it. Returns none if there is no such skill, if its precondition is not fulfilled, or
// if the character is dead, stunned or silenced.
std::optional<size_t> chooseSkill(const CharacterInstance&);
void useSkill(CharacterInstance&, size_t);
// Uses the skill that chooseSkill() returns. Returns false if there is none.
bool useAnySkill(CharacterInstance&);

// Uses the skill after `chargeTime` seconds. The player can interrupt the skill during that time, and for
// `castTime` seconds after it. If one of the two is 0, he cannot interrupt the skill, and it is used at once.
//
// Does not use the skill if the character is dead, stunned or silenced when the time is over, if the skill is
// on cooldown, or if its precondition is not fulfilled.
Routine<> PerformSkillAfterDelay(Fighter, size_t skill, float chargeTime, float castTime);
// Chooses a skill with chooseSkill(), and starts PerformSkillAfterDelay() for it in `slot`, with the times in
// SkillBreakConfig. Returns false, and starts nothing, if no skill is ready or the routine in `slot` is still
// running.
bool chargeAnySkill(CharacterInstance&, RoutineHandle& slot);
}  // namespace AiView
