#include "data/skills/actions.h"

#include <stdexcept>

#include "data/skills/kind_values.h"

namespace data {
namespace {
void takeActionValues(SkillActionType type, SkillActionData::Values& values) {
  using enum SkillActionType;
  switch (type) {
    case DisableSkills: return hold<action::DisableSkills>(values);
    case EnableSkills: return hold<action::EnableSkills>(values);
    case StartCooldown: return hold<action::StartCooldown>(values);
    case IncrementSequence: return hold<action::IncrementSequence>(values);
    case Wait: return hold<action::Wait>(values);
    case Loop:
    case LoopTargets:
    case LoopContextTargets: return hold<action::Loop>(values);
    case Chance: return hold<action::Chance>(values);
    case ReduceCooldown: return hold<action::ReduceCooldown>(values);
    case ActivateState: return hold<action::ActivateState>(values);
    case DisableState: return hold<action::DisableState>(values);
    case MoveSelf: return hold<action::MoveSelf>(values);
    case MoveTargetsRelativeToPosition: return hold<action::MoveTargetsRelativeToPosition>(values);
    case MoveTargetsRelativeToSource: return hold<action::MoveTargetsRelativeToSource>(values);
    case DealDamage: return hold<action::DealDamage>(values);
    case Heal: return hold<action::Heal>(values);
    case DealDamageOverTime: return hold<action::DealDamageOverTime>(values);
    case ApplyStatModification:
    case ApplyCondition:
    case ApplyCapabilityRestriction:
    case ApplyCategoryImmunity: return hold<action::ApplyStatusEffect>(values);
    case RemoveStatModification:
    case RemoveCondition:
    case RemoveCapabilityRestriction:
    case RemoveCategoryImmunity: return hold<action::RemoveStatusEffect>(values);
    case RemoveAllStatModifications: return hold<action::RemoveAllStatModifications>(values);
    case RemoveAllConditions: return hold<action::RemoveAllConditions>(values);
    case RemoveAllCapabilityRestrictions: return hold<action::RemoveAllCapabilityRestrictions>(values);
    case RemoveAllStatusEffects: return hold<action::RemoveAllStatusEffects>(values);
    case PlayAnimation: return hold<action::PlayAnimation>(values);
    case CreateVfx: return hold<action::CreateVfx>(values);
    case DestroyVfx: return hold<action::DestroyVfx>(values);
    case ChangeMaterial: return hold<action::ChangeMaterial>(values);
    case AddTargets: return hold<action::AddTargets>(values);
    case RemoveTargets: return hold<action::RemoveTargets>(values);
    case ClearTargets: return hold<action::ClearTargets>(values);
    case SetTargetPosition: return hold<action::SetTargetPosition>(values);
    case PlaySfx: return hold<action::PlaySfx>(values);
    case Debug: return hold<action::Debug>(values);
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
  hold<action::Nothing>(values);
}
}  // namespace

void SkillActionData::fields(const FieldWalk& see) {
  see("m_type", m_type);
  see("m_id", m_id);
  see("m_isEnabled", m_isEnabled);
  see("m_nestedActions", m_nestedActions);
  takeActionValues(m_type, m_values);
  std::visit([&](auto& values) { values.fields(see); }, m_values);
}

void SkillActionData::checkContent() const {
  if (m_isEnabled && std::holds_alternative<action::Nothing>(m_values))
    throw std::runtime_error("no skill can do " + std::string(nameOf(m_type)) + " yet");
  if (m_isEnabled) expectSize(m_values);
}
}  // namespace data
