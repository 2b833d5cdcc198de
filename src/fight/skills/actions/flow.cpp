#include "fight/characters/character_instance.h"
#include "fight/skills/actions/actions.h"
#include "fight/skills/skill.h"

namespace GameLogic {
Routine<> run(data::SkillAction_Wait wait, Ref<ActiveAbility>) { co_await seconds(wait.seconds); }

Routine<> run(data::SkillAction_Loop loop, Ref<ActiveAbility> ability, Ref<SkillAction> action) {
  for (int pass = 0; pass < loop.count; ++pass) co_await ability->perform(&action->nested);
}

// Runs the nested actions or does nothing, at random. Despite its name, `luck.chance` is the probability of
// doing nothing.
Routine<> run(data::SkillAction_Chance luck, Ref<ActiveAbility> ability, Ref<SkillAction> action) {
  if (action->chance.fraction() >= luck.chance) co_await ability->perform(&action->nested);
}

void run(const data::SkillAction_DisableSkills&, ActiveAbility& ability) {
  ability.Skill->lockSkillsOfCaster(true);
}
void run(const data::SkillAction_EnableSkills&, ActiveAbility& ability) {
  ability.Skill->lockSkillsOfCaster(false);
}
void run(const data::SkillAction_StartCooldown&, ActiveAbility& ability) { ability.Skill->StartCooldown(); }
void run(const data::SkillAction_IncrementSequence&, ActiveAbility& ability) {
  ability.Skill->IncrementSequence();
}

void run(const data::SkillAction_ReduceCooldown& reduce, ActiveAbility& ability) {
  const auto caster = ability.Caster();
  if (!caster) return;
  for (size_t slot = 0; slot < std::min<size_t>(3, caster->Skills.size()); ++slot) {
    if (includesSlot(reduce.skills, int(slot)))
      caster->Skills[slot]->ReduceCooldownByPercentage(reduce.share);
  }
}

void run(const data::SkillAction_EnableState& state, ActiveAbility& ability) {
  ability.Skill->ActivateState(state.state);
}
Routine<> run(data::SkillAction_DisableState state, Ref<ActiveAbility> ability) {
  ability->Skill->DeactivateState(state.state);
  co_await seconds(state.seconds);
}
}  // namespace GameLogic
