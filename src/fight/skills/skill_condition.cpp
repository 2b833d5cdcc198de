#include "fight/skills/skill_condition.h"

#include "fight/characters/character_instance.h"
#include "fight/skills/conditions/conditions.h"
#include "fight/skills/skill.h"

namespace GameLogic {
SkillCondition::SkillCondition(Skill& owner, const data::SkillConditionData& record)
    : skill(owner), data(record) {
  std::visit([this](auto& values) { listenToFight(values, *this); }, data.m_values);
}

Fighter SkillCondition::caster() const { return skill.Caster(); }

bool SkillCondition::IsTriggered(ActiveAbility* ability) {
  return std::visit([&](auto& values) { return holds(values, *this, ability); }, data.m_values);
}

bool SkillCondition::CanWait() const {
  using enum data::SkillConditionType;
  return data.m_type == TimeElapsed || data.m_type == TimeElapsedSinceLastStep ||
         data.m_type == AnimationPointReached || data.m_type == AnimationEnded;
}

void SkillCondition::Update(float dt) {
  lastStep = dt;
  if (data.m_type != data::SkillConditionType::TimeElapsedSinceLastStep || ticking) seconds += dt;
}

void SkillCondition::ClearRunningStats() {
  const auto* kills = std::get_if<data::SkillCondition_EnemyKilled>(&data.m_values);
  count = kills && !kills->all && count > 0 ? count - 1 : 0;
  const auto* often = std::get_if<data::SkillCondition_TimeLoopPerTime>(&data.m_values);
  // Begin the next interval with the time that has passed since this one ended, or each would last too long.
  const float late = often ? seconds - often->seconds : 0;
  seconds = late > 0 && late < lastStep ? late : 0;
  ticking = false;
  const auto who = data.m_type == data::SkillConditionType::Damaged ? caster() : nullptr;
  if (who) healthBefore = healthNow = who->CurrentHp;
}
}  // namespace GameLogic
