#include "data/skills/conditions.h"

#include "data/skills/kind_values.h"

namespace data {
namespace {
void takeValuesOf(SkillConditionType type, SkillConditionData::Values& values) {
  using enum SkillConditionType;
  switch (type) {
    case TimeElapsed:
    case TimeElapsedSinceLastStep:
    case TimeLoopPerTime: return hold<condition::Time>(values);
    case AnimationPointReached: return hold<condition::AnimationPoint>(values);
    case Chance: return hold<condition::Chance>(values);
    case EnemyKilled:
    case AttackHit: return hold<condition::Hits>(values);
    case SkillUsed: return hold<condition::SkillUsed>(values);
    case HealthThreshold: return hold<condition::Health>(values);
    case TargetEntersRange:
    case TargetExitsRange:
    case TargetInRange: return hold<condition::Range>(values);
    default: return hold<condition::Nothing>(values);
  }
}
}  // namespace

void SkillConditionData::fields(const FieldWalk& see) {
  see("m_type", m_type);
  see("m_id", m_id);
  see("m_isEnabled", m_isEnabled);
  takeValuesOf(m_type, m_values);
  std::visit([&](auto& values) { values.fields(see); }, m_values);
}
}  // namespace data
