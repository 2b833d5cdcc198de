#include "data/skills/actions.h"

#include "data/skills/kind_values.h"

namespace data {
namespace {
void takeValuesOf(SkillActionType type, SkillActionData::Values& values) {
  using enum SkillActionType;
  switch (type) {
    case Wait: return hold<action::Wait>(values);
    case Loop:
    case LoopTargets:
    case LoopContextTargets: return hold<action::Loop>(values);
    case Chance: return hold<action::Chance>(values);
    case ReduceCooldown: return hold<action::ReduceCooldown>(values);
    case ActivateState:
    case DisableState: return hold<action::State>(values);
    case MoveSelf: return hold<action::MoveSelf>(values);
    case MoveTargetsRelativeToPosition:
    case MoveTargetsRelativeToSource: return hold<action::MoveTargets>(values);
    case DealDamage:
    case Heal:
    case DealDamageOverTime: return hold<action::Damage>(values);
    case ApplyStatModification:
    case ApplyCondition:
    case ApplyCapabilityRestriction:
    case ApplyCategoryImmunity: return hold<action::ApplyStatusEffect>(values);
    case RemoveStatModification:
    case RemoveCondition:
    case RemoveCapabilityRestriction:
    case RemoveCategoryImmunity:
    case RemoveAllStatModifications:
    case RemoveAllConditions:
    case RemoveAllCapabilityRestrictions:
    case RemoveAllStatusEffects: return hold<action::RemoveStatusEffects>(values);
    case PlayAnimation: return hold<action::PlayAnimation>(values);
    case CreateVfx: return hold<action::CreateVfx>(values);
    case DestroyVfx: return hold<action::DestroyVfx>(values);
    case ChangeMaterial: return hold<action::ChangeMaterial>(values);
    case AddTargets: return hold<action::AddTargets>(values);
    case SetTargetPosition: return hold<action::SetTargetPosition>(values);
    case PlaySfx: return hold<action::PlaySfx>(values);
    default: return hold<action::Nothing>(values);
  }
}
}  // namespace

void SkillActionData::fields(const FieldWalk& see) {
  see("m_type", m_type);
  see("m_id", m_id);
  see("m_isEnabled", m_isEnabled);
  see("m_nestedActions", m_nestedActions);
  takeValuesOf(m_type, m_values);
  std::visit([&](auto& values) { values.fields(see); }, m_values);
}
}  // namespace data
