#include "data/skills/conditions.h"

#include <stdexcept>

#include "data/skills/kind_values.h"

namespace data {
namespace {
void ensureConditionValues(SkillConditionType type, SkillConditionData::Values& values) {
  using enum SkillConditionType;
  switch (type) {
    case UserActivated: return ensureHolds<SkillCondition_UserActivated>(values);
    case TimeElapsed: return ensureHolds<SkillCondition_TimeElapsed>(values);
    case AnimationPointReached: return ensureHolds<SkillCondition_AnimationPointReached>(values);
    case AnimationEnded: return ensureHolds<SkillCondition_AnimationEnded>(values);
    case TimeElapsedSinceLastStep: return ensureHolds<SkillCondition_TimeElapsedSinceLastStep>(values);
    case TimeLoopPerTime: return ensureHolds<SkillCondition_TimeLoopPerTime>(values);
    case Damaged: return ensureHolds<SkillCondition_Damaged>(values);
    case Healed: return ensureHolds<SkillCondition_Healed>(values);
    case Expired: return ensureHolds<SkillCondition_Expired>(values);
    case Killed: return ensureHolds<SkillCondition_Killed>(values);
    case EnemyKilled: return ensureHolds<SkillCondition_EnemyKilled>(values);
    case BuildingKilled: return ensureHolds<SkillCondition_BuildingKilled>(values);
    case Chance: return ensureHolds<SkillCondition_Chance>(values);
    case TargetEntersRange: return ensureHolds<SkillCondition_TargetEntersRange>(values);
    case AttackHit: return ensureHolds<SkillCondition_AttackHit>(values);
    case SkillUsed: return ensureHolds<SkillCondition_SkillUsed>(values);
    case MonsterSwapped: return ensureHolds<SkillCondition_MonsterSwapped>(values);
    case HealthThreshold: return ensureHolds<SkillCondition_HealthThreshold>(values);
    case TargetExitsRange: return ensureHolds<SkillCondition_TargetExitsRange>(values);
    case TargetInRange: return ensureHolds<SkillCondition_TargetInRange>(values);
    case SkillBreak: return ensureHolds<SkillCondition_SkillBreak>(values);
    case None: return ensureHolds<SkillCondition_Nothing>(values);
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
