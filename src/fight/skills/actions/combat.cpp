#include "data/enums/skill_type.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/damage.h"
#include "fight/events/combat_events.h"
#include "fight/skills/actions/actions.h"
#include "fight/skills/skill_processor.h"
#include "fight/skills/skill_system.h"
#include "fight/squad/squad.h"
#include "player/characters/character_instance_data.h"
#include "player/characters/monster_instance_data.h"
#include "player/tables/database.h"

namespace GameLogic {
using data::BaseStat, data::DamageType;

namespace {
const data::SkillEffectData* effectOf(const data::SkillAction_SingleShot& shot) {
  return tableRow<data::SkillEffectDatabase>(shot.effect);
}

// Deals this share (0 to 1) of the action's damage to the target group. Skills of the player's monsters can
// also hit houses and things in the street.
void dealDamage(ActiveAbility& ability, const data::SkillAction_SingleShot& shot, double share) {
  const auto* effect = effectOf(shot);
  const Fighter caster = ability.Caster();
  if (!effect || !caster) return;
  const double factor = effect->m_dealDamage * shot.strength * share;
  for (auto& target : ability.targets(shot.group)) {
    if (!target || target->IsDead) continue;  // an earlier blow of this loop may have killed it
    CmdDealDamageToCharacter(caster, *target,
                             {.amount = caster->GetStat(BaseStat::SkillDamage) * factor,
                              .damageType = DamageType::Magic,
                              // NONE would mean an ordinary attack. Any other value will do, because `skill`
                              // below names the right skill.
                              .fromSkill = data::SkillType::Leap,
                              .skill = ability.Skill});
  }
  if (!caster->MonsterInstanceData) return;
  const double toBuildings = caster->MonsterInstanceData->GetBuildingDamage(BaseStat::SkillDamage) * factor;
  for (const GroundArea& area : std::vector(ability.Ground)) {
    combatEvents().GroundStruck({.source = caster,
                                 .centre = area.centre,
                                 .radius = area.reach(),
                                 .damage = toBuildings,
                                 .damageType = DamageType::Magic,
                                 .area = area,
                                 .skill = ability.Skill});
  }
}

// Deals the damage in `count` equal parts, with pauses. Ends early if the target group is empty.
Routine<> dealDamageOverTime(std::shared_ptr<ActiveAbility> ability, Ref<SkillAction> action,
                             data::SkillAction_DealDamageOverTime damage, int count) {
  // All uses of the skill share `ticks`, and each new use sets it to 0. If the skill is used again before the
  // last hit, both uses together therefore deal only `count` more hits.
  while (action && action->ticks < count) {
    ++action->ticks;
    dealDamage(*ability, damage, 1. / count);
    if (ability->GetTargetGroup(damage.group).empty() || !action || action->ticks >= count) break;
    co_await seconds(damage.every);
  }
}

Skills::SkillSystem& system() { return *Binder::NewSkillSystem; }

using Ending = void (StatusEffectProcessor::*)(const CharacterInstance& caster);
void endEffectsOfCasters(ActiveAbility& ability, data::TargetGroupType group, Ending end) {
  for (auto& caster : ability.GetTargetGroup(group)) {
    if (caster) (system().StatusEffectProcessor.*end)(*caster);
  }
}
}  // namespace

void run(const data::SkillAction_DealDamage& damage, ActiveAbility& ability) {
  dealDamage(ability, damage, 1);
}

void run(const data::SkillAction_Heal& heal, ActiveAbility& ability) {
  const auto* effect = effectOf(heal);
  if (!effect) return;
  for (auto& target : ability.targets(heal.group)) {
    if (target) CmdHeal(*target, target->MaxLife() * effect->m_heal * heal.strength, false);
  }
}

void run(const data::SkillAction_DealDamageOverTime& damage, ActiveAbility& ability, SkillAction& action) {
  const int count = damage.every > 0 ? int(damage.seconds / damage.every + 1e-4f) : 0;
  action.ticks = 0;
  if (count > 0)
    ability.Skill->startUntilStopped(dealDamageOverTime(ability.shared_from_this(), action, damage, count));
}

namespace {
const data::SkillEffectData* effectOrLogError(std::string_view id, const Skill& skill) {
  const auto* effect = tableRow<data::SkillEffectDatabase>(id);
  if (!effect) logError(skill.Data.m_id + ": SkillEffectDatabase has no effect '" + std::string(id) + "'");
  return effect;
}
}  // namespace

void prepareStatusEffect(SkillAction& action, Skill& skill) {
  const auto& values = action.data.m_values;
  if (const auto* hurts = std::get_if<data::SkillAction_DealDamage>(&values))
    effectOrLogError(hurts->effect, skill);
  if (const auto* heals = std::get_if<data::SkillAction_Heal>(&values))
    effectOrLogError(heals->effect, skill);
  if (const auto* hurts = std::get_if<data::SkillAction_DealDamageOverTime>(&values))
    effectOrLogError(hurts->effect, skill);
  const auto* apply = std::get_if<data::SkillAction_ApplyStatusEffect>(&values);
  if (!apply) return;
  const bool isImmunity = action.data.m_type == data::SkillActionType::ApplyCategoryImmunity;
  const auto* row = effectOrLogError(isImmunity ? "immune_to_category" : apply->effect, skill);
  if (!row) return;
  // Change a copy, not the row in the table: all immunities share this row, but each has its own category.
  data::SkillEffectData effect = *row * apply->strength;
  if (isImmunity) effect.m_immuneToCategoryId = apply->category;
  action.statusEffect = createStatusEffectIfAny(effect);
  if (!action.statusEffect) return;
  StatusEffect& made = *action.statusEffect;
  made.Duration = apply->duration;
  made.StackType = apply->stack;
  made.StackLimit = std::max(1, apply->limit);
  made.Skill = skill;
  made.SkillId = skill.Data.m_id;
}

void run(const data::SkillAction_ApplyStatusEffect& apply, ActiveAbility& ability, SkillAction& action) {
  if (!action.statusEffect) return;
  action.statusEffect->Caster = ability.Caster();
  action.statusEffect->Origin = ability.Skill->Origin;
  // Squad perks also affect dead monsters of the squad.
  const bool isPerk = ability.Processor.isForSquadPerks();
  for (auto& target : std::vector(ability.GetTargetGroup(apply.group))) {
    if (!target || !target->Character || (target->IsDead && !(isPerk && target->IsPlayerCharacter))) continue;
    const Token wounds = isPerk ? keepHealthShare(target) : Token();
    system().StatusEffectProcessor.ActivateStatusEffect(action.statusEffect, *target);
  }
}

// Ends the status effects of one type that characters of the target group have caused, no matter who has
// them.
void run(const data::SkillAction_RemoveStatusEffect& remove, ActiveAbility& ability) {
  for (auto& caster : ability.GetTargetGroup(remove.group)) {
    if (caster) system().StatusEffectProcessor.DeactivateStatusEffectType(remove.type, *caster);
  }
}
void run(const data::SkillAction_RemoveAllStatModifications& remove, ActiveAbility& ability) {
  endEffectsOfCasters(ability, remove.group, &StatusEffectProcessor::DeactivateAllStatModifications);
}
void run(const data::SkillAction_RemoveAllConditions& remove, ActiveAbility& ability) {
  endEffectsOfCasters(ability, remove.group, &StatusEffectProcessor::DeactivateAllConditions);
}
void run(const data::SkillAction_RemoveAllCapabilityRestrictions& remove, ActiveAbility& ability) {
  endEffectsOfCasters(ability, remove.group, &StatusEffectProcessor::DeactivateAllCapabilityRestrictions);
}
void run(const data::SkillAction_RemoveAllStatusEffects& remove, ActiveAbility& ability) {
  endEffectsOfCasters(ability, remove.group, &StatusEffectProcessor::DeactivateAllStatusEffects);
}
}  // namespace GameLogic
