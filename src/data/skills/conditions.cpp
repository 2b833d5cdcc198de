#include "data/skills/conditions.h"

#include <stdexcept>

#include "data/skills/kind_values.h"

namespace data {
namespace {
void ensureConditionValues(SkillConditionType type, SkillConditionData::Values& values) {
  using enum SkillConditionType;
  switch (type) {
    case UserActivated: return ensureHolds<condition::UserActivated>(values);
    case TimeElapsed: return ensureHolds<condition::TimeElapsed>(values);
    case AnimationPointReached: return ensureHolds<condition::AnimationPointReached>(values);
    case AnimationEnded: return ensureHolds<condition::AnimationEnded>(values);
    case TimeElapsedSinceLastStep: return ensureHolds<condition::TimeElapsedSinceLastStep>(values);
    case TimeLoopPerTime: return ensureHolds<condition::TimeLoopPerTime>(values);
    case Damaged: return ensureHolds<condition::Damaged>(values);
    case Healed: return ensureHolds<condition::Healed>(values);
    case Expired: return ensureHolds<condition::Expired>(values);
    case Killed: return ensureHolds<condition::Killed>(values);
    case EnemyKilled: return ensureHolds<condition::EnemyKilled>(values);
    case BuildingKilled: return ensureHolds<condition::BuildingKilled>(values);
    case Chance: return ensureHolds<condition::Chance>(values);
    case TargetEntersRange: return ensureHolds<condition::TargetEntersRange>(values);
    case AttackHit: return ensureHolds<condition::AttackHit>(values);
    case SkillUsed: return ensureHolds<condition::SkillUsed>(values);
    case MonsterSwapped: return ensureHolds<condition::MonsterSwapped>(values);
    case HealthThreshold: return ensureHolds<condition::HealthThreshold>(values);
    case TargetExitsRange: return ensureHolds<condition::TargetExitsRange>(values);
    case TargetInRange: return ensureHolds<condition::TargetInRange>(values);
    case SkillBreak: return ensureHolds<condition::SkillBreak>(values);
    case None: return ensureHolds<condition::Nothing>(values);
  }
}
}  // namespace

void SkillConditionData::fields(const FieldWalk& see) {
  see("m_type", m_type);
  see("m_id", m_id);
  see("m_isEnabled", m_isEnabled);
  ensureConditionValues(m_type, m_values);
  std::visit([&](auto& values) { values.fields(see); }, m_values);
}

void SkillConditionData::checkContent() const {
  using enum SkillConditionType;
  const bool isBuilt = m_type != Healed && m_type != Expired && m_type != Killed;
  if (m_isEnabled && !isBuilt)
    throw std::runtime_error("no skill can wait for " + std::string(nameOf(m_type)) + " yet");
  if (m_isEnabled) requireAreaSize(m_values);
}
}  // namespace data
