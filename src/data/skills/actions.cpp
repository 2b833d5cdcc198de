#include "data/skills/actions.h"

#include <stdexcept>

#include "data/skills/kind_values.h"

namespace data {
namespace {
void ensureActionValues(SkillActionType type, SkillActionData::Values& values) {
  using enum SkillActionType;
  switch (type) {
    case DisableSkills: return ensureHolds<action::DisableSkills>(values);
    case EnableSkills: return ensureHolds<action::EnableSkills>(values);
    case StartCooldown: return ensureHolds<action::StartCooldown>(values);
    case IncrementSequence: return ensureHolds<action::IncrementSequence>(values);
    case Wait: return ensureHolds<action::Wait>(values);
    case Loop:
    case LoopTargets:
    case LoopContextTargets: return ensureHolds<action::Loop>(values);
    case Chance: return ensureHolds<action::Chance>(values);
    case ReduceCooldown: return ensureHolds<action::ReduceCooldown>(values);
    case ActivateState: return ensureHolds<action::ActivateState>(values);
    case DisableState: return ensureHolds<action::DisableState>(values);
    case MoveSelf: return ensureHolds<action::MoveSelf>(values);
    case MoveTargetsRelativeToPosition: return ensureHolds<action::MoveTargetsRelativeToPosition>(values);
    case MoveTargetsRelativeToSource: return ensureHolds<action::MoveTargetsRelativeToSource>(values);
    case DealDamage: return ensureHolds<action::DealDamage>(values);
    case Heal: return ensureHolds<action::Heal>(values);
    case DealDamageOverTime: return ensureHolds<action::DealDamageOverTime>(values);
    case ApplyStatModification:
    case ApplyCondition:
    case ApplyCapabilityRestriction:
    case ApplyCategoryImmunity: return ensureHolds<action::ApplyStatusEffect>(values);
    case RemoveStatModification:
    case RemoveCondition:
    case RemoveCapabilityRestriction:
    case RemoveCategoryImmunity: return ensureHolds<action::RemoveStatusEffect>(values);
    case RemoveAllStatModifications: return ensureHolds<action::RemoveAllStatModifications>(values);
    case RemoveAllConditions: return ensureHolds<action::RemoveAllConditions>(values);
    case RemoveAllCapabilityRestrictions: return ensureHolds<action::RemoveAllCapabilityRestrictions>(values);
    case RemoveAllStatusEffects: return ensureHolds<action::RemoveAllStatusEffects>(values);
    case PlayAnimation: return ensureHolds<action::PlayAnimation>(values);
    case CreateVfx: return ensureHolds<action::CreateVfx>(values);
    case DestroyVfx: return ensureHolds<action::DestroyVfx>(values);
    case ChangeMaterial: return ensureHolds<action::ChangeMaterial>(values);
    case AddTargets: return ensureHolds<action::AddTargets>(values);
    case RemoveTargets: return ensureHolds<action::RemoveTargets>(values);
    case ClearTargets: return ensureHolds<action::ClearTargets>(values);
    case SetTargetPosition: return ensureHolds<action::SetTargetPosition>(values);
    case PlaySfx: return ensureHolds<action::PlaySfx>(values);
    case Debug: return ensureHolds<action::Debug>(values);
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
  ensureHolds<action::Nothing>(values);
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
  if (m_isEnabled && std::holds_alternative<action::Nothing>(m_values))
    throw std::runtime_error("no skill can do " + std::string(nameOf(m_type)) + " yet");
  if (m_isEnabled) requireAreaSize(m_values);
}
}  // namespace data
