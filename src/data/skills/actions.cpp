#include "data/skills/actions.h"

#include <stdexcept>

#include "data/skills/kind_values.h"

namespace data {
namespace {
void ensureActionValues(SkillActionType type, SkillActionData::Values& values) {
  using enum SkillActionType;
  switch (type) {
    case DisableSkills: return ensureHolds<SkillAction_DisableSkills>(values);
    case EnableSkills: return ensureHolds<SkillAction_EnableSkills>(values);
    case StartCooldown: return ensureHolds<SkillAction_StartCooldown>(values);
    case IncrementSequence: return ensureHolds<SkillAction_IncrementSequence>(values);
    case Wait: return ensureHolds<SkillAction_Wait>(values);
    case Loop:
    case LoopTargets:
    case LoopContextTargets: return ensureHolds<SkillAction_Loop>(values);
    case Chance: return ensureHolds<SkillAction_Chance>(values);
    case ReduceCooldown: return ensureHolds<SkillAction_ReduceCooldown>(values);
    case ActivateState: return ensureHolds<SkillAction_EnableState>(values);
    case DisableState: return ensureHolds<SkillAction_DisableState>(values);
    case MoveSelf: return ensureHolds<SkillAction_MoveSelf>(values);
    case MoveTargetsRelativeToPosition: return ensureHolds<SkillAction_MoveTargetsRelativeToPosition>(values);
    case MoveTargetsRelativeToSource: return ensureHolds<SkillAction_MoveTargetsRelativeToSource>(values);
    case DealDamage: return ensureHolds<SkillAction_DealDamage>(values);
    case Heal: return ensureHolds<SkillAction_Heal>(values);
    case DealDamageOverTime: return ensureHolds<SkillAction_DealDamageOverTime>(values);
    case ApplyStatModification:
    case ApplyCondition:
    case ApplyCapabilityRestriction:
    case ApplyCategoryImmunity: return ensureHolds<SkillAction_ApplyStatusEffect>(values);
    case RemoveStatModification:
    case RemoveCondition:
    case RemoveCapabilityRestriction:
    case RemoveCategoryImmunity: return ensureHolds<SkillAction_RemoveStatusEffect>(values);
    case RemoveAllStatModifications: return ensureHolds<SkillAction_RemoveAllStatModifications>(values);
    case RemoveAllConditions: return ensureHolds<SkillAction_RemoveAllConditions>(values);
    case RemoveAllCapabilityRestrictions:
      return ensureHolds<SkillAction_RemoveAllCapabilityRestrictions>(values);
    case RemoveAllStatusEffects: return ensureHolds<SkillAction_RemoveAllStatusEffects>(values);
    case PlayAnimation: return ensureHolds<SkillAction_PlayAnimation>(values);
    case CreateVfx: return ensureHolds<SkillAction_CreateVfx>(values);
    case DestroyVfx: return ensureHolds<SkillAction_DisableVfx>(values);
    case ChangeMaterial: return ensureHolds<SkillAction_ChangeMaterial>(values);
    case AddTargets: return ensureHolds<SkillAction_AddTargets>(values);
    case RemoveTargets: return ensureHolds<SkillAction_RemoveTargets>(values);
    case ClearTargets: return ensureHolds<SkillAction_ClearTargets>(values);
    case SetTargetPosition: return ensureHolds<SkillAction_SetTargetPosition>(values);
    case PlaySfx: return ensureHolds<SkillAction_PlaySfx>(values);
    case Debug: return ensureHolds<SkillAction_Debug>(values);
    case None:
    case RemoveAllCategoryImmunity:
    case ApplyTag:
    case RemoveTag:
    case RemoveAllTags:
    case SummonMinion:
    case SummonProjectile:
    case PropKnockBack:
    case BonusGold:
    case DestroySelf: break;
  }
  ensureHolds<SkillAction_Nothing>(values);
}
}  // namespace

void SkillActionData::fields(const FieldWalk& see) {
  see("m_type", m_type);
  see("m_id", m_id);
  see("m_isEnabled", m_isEnabled);
  see("m_nestedActions", m_nestedActions);
  ensureActionValues(m_type, m_values);
  std::visit([&](auto& values) { values.fields(see); }, m_values);
}

void SkillActionData::checkContent() const {
  if (m_isEnabled && std::holds_alternative<SkillAction_Nothing>(m_values))
    throw std::runtime_error("no skill can do " + std::string(nameOf(m_type)) + " yet");
  if (m_isEnabled) requireAreaSize(m_values);
}
}  // namespace data
