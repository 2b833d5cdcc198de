#include "data/tables/find.h"
#include "fight/characters/action_scale.h"
#include "fight/characters/character_instance.h"
#include "fight/events/skill_events.h"
#include "fight/skills/actions/actions.h"
#include "fight/skills/skill.h"

namespace GameLogic {
namespace {
const data::SkillVisualEffectPairingData* visualOf(const ActiveAbility& ability, std::string_view id) {
  return data::findBy(ability.Parts->data.m_visualEffects, &data::SkillVisualEffectPairingData::m_id, id);
}

// Returns for how many seconds the visual effect plays; 0: to its own end.
float lifespanOf(const data::SkillAction_CreateVfx& vfx, const ActiveAbility& ability) {
  const auto* state = data::findBy(ability.Parts->data.m_states, &data::StateFunctionalData::m_id, vfx.state);
  if (state) return state->m_duration;
  return vfx.duration > 0 ? vfx.duration : ability.NextSequenceUsableTime();
}
}  // namespace

void run(const data::SkillAction_PlayAnimation& play, ActiveAbility& ability) {
  ability.play(play.animation);
}

void run(const data::SkillAction_CreateVfx& vfx, ActiveAbility& ability) {
  const auto* visual = visualOf(ability, vfx.effect);
  const auto caster = ability.Caster();
  if (!visual || !caster) return;
  SkillEffect effect{.effect = visual->m_effect,
                     .triggeredEffect = visual->m_triggeredEffect,
                     .moment = vfx.outro       ? SkillEffect::Outro
                               : vfx.triggered ? SkillEffect::Triggered
                                               : SkillEffect::Starts,
                     .source = caster,
                     .offset = vfx.offset,
                     .isParented = visual->m_isParented,
                     .locator = visual->m_locatorIndex,
                     .lifespan = lifespanOf(vfx, ability),
                     .scale = vfx.scale * actionSizeFactorOf(caster),
                     .endsWithTarget = vfx.endsWithTarget,
                     .skill = ability.Skill};
  if (!vfx.onTargets) {
    effect.source = characterAtSource(vfx.on, *caster);
    if (effect.source) skillEvents().SkillEffectPlayed(effect);
    return;
  }
  // Use GetTargetGroup() and not targets(), to show the effect also on characters that have just died.
  for (auto& target : std::vector(ability.GetTargetGroup(vfx.group))) {
    if (!target) continue;
    effect.target = target;
    skillEvents().SkillEffectPlayed(effect);
  }
}

void run(const data::SkillAction_DisableVfx& destroy, ActiveAbility& ability) {
  const auto* visual = visualOf(ability, destroy.effect);
  if (visual) skillEvents().SkillEffectEnded(ability.Caster(), visual->m_effect, destroy.atOnce);
}

void run(const data::SkillAction_ChangeMaterial& change, ActiveAbility& ability) {
  const auto caster = ability.Caster();
  if (!caster) return;
  skillEvents().SkillMaterialChanged(caster, change.property, change.value);
  ability.Skill->holdUntilStopped(Token([caster, change] {
    if (caster) skillEvents().SkillMaterialChanged(caster, change.property, change.before);
  }));
}

void run(const data::SkillAction_PlaySfx& play, ActiveAbility& ability) {
  skillEvents().SkillSoundPlayed(ability.Caster(), data::soundNamed(play.sound));
}
}  // namespace GameLogic
