#include "data/skills/conditions.h"

#include <stdexcept>

#include "data/skills/kind_values.h"

namespace data {
namespace {
void takeConditionValues(SkillConditionType type, SkillConditionData::Values& values) {
  using enum SkillConditionType;
  switch (type) {
    case UserActivated: return hold<condition::UserActivated>(values);
    case TimeElapsed: return hold<condition::TimeElapsed>(values);
    case AnimationPointReached: return hold<condition::AnimationPointReached>(values);
    case AnimationEnded: return hold<condition::AnimationEnded>(values);
    case TimeElapsedSinceLastStep: return hold<condition::TimeElapsedSinceLastStep>(values);
    case TimeLoopPerTime: return hold<condition::TimeLoopPerTime>(values);
    case Damaged: return hold<condition::Damaged>(values);
    case Healed: return hold<condition::Healed>(values);
    case Expired: return hold<condition::Expired>(values);
    case Killed: return hold<condition::Killed>(values);
    case EnemyKilled: return hold<condition::EnemyKilled>(values);
    case BuildingKilled: return hold<condition::BuildingKilled>(values);
    case Chance: return hold<condition::Chance>(values);
    case TargetEntersRange: return hold<condition::TargetEntersRange>(values);
    case AttackHit: return hold<condition::AttackHit>(values);
    case SkillUsed: return hold<condition::SkillUsed>(values);
    case MonsterSwapped: return hold<condition::MonsterSwapped>(values);
    case HealthThreshold: return hold<condition::HealthThreshold>(values);
    case TargetExitsRange: return hold<condition::TargetExitsRange>(values);
    case TargetInRange: return hold<condition::TargetInRange>(values);
    case SkillBreak: return hold<condition::SkillBreak>(values);
    case None: return hold<condition::Nothing>(values);
  }
}
}  // namespace

void SkillConditionData::fields(const FieldWalk& see) {
  see("m_type", m_type);
  see("m_id", m_id);
  see("m_isEnabled", m_isEnabled);
  takeConditionValues(m_type, m_values);
  std::visit([&](auto& values) { values.fields(see); }, m_values);
}

void SkillConditionData::checkContent() const {
  using enum SkillConditionType;
  const bool isBuilt = m_type != Healed && m_type != Expired && m_type != Killed;
  if (m_isEnabled && !isBuilt)
    throw std::runtime_error("no skill can wait for " + std::string(nameOf(m_type)) + " yet");
  if (m_isEnabled) expectSize(m_values);
}
}  // namespace data
