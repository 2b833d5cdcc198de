#include <algorithm>

#include "fight/characters/character_instance.h"
#include "fight/skills/active_ability.h"
#include "fight/skills/conditions/conditions.h"
#include "fight/skills/skill_parts.h"

namespace GameLogic {
using data::RelationalOperatorType;

namespace {
// The share of an animation clip after which the clip counts as ended, so that the skill's next step can
// begin.
constexpr float clipEndShare = 0.8f;

bool isComparisonTrue(RelationalOperatorType is, float a, float b) {
  switch (is) {
    case RelationalOperatorType::LessThan: return a < b;
    case RelationalOperatorType::LessThanOrEqual: return a <= b;
    case RelationalOperatorType::Equal: return a == b;
    case RelationalOperatorType::GreaterThan: return a > b;
    case RelationalOperatorType::GreaterThanOrEqual: return a >= b;
  }
  return false;
}
}  // namespace

bool holds(const data::SkillCondition_TimeElapsed& time, SkillCondition& now, ActiveAbility*) {
  return now.seconds >= time.seconds;
}
bool holds(const data::SkillCondition_TimeLoopPerTime& interval, SkillCondition& now, ActiveAbility*) {
  return now.seconds >= interval.seconds;
}
// Whether enough time has passed since this condition was first checked after the skill's previous step.
bool holds(const data::SkillCondition_TimeElapsedSinceLastStep& sinceFirstCheck, SkillCondition& now,
           ActiveAbility*) {
  now.ticking = true;
  return now.seconds >= sinceFirstCheck.seconds;
}

bool holds(const data::SkillCondition_AnimationPointReached& moment, SkillCondition&,
           ActiveAbility* ability) {
  if (!ability) return false;
  const auto progress = ability->clipProgress();
  if (!progress) return true;  // the ability plays no clip, so the condition does not wait for one
  const auto& points = ability->Parts->data.m_animPoints;
  const auto point = points.find(moment.point);
  return *progress >= (point == points.end() ? 0 : point->second);
}
bool holds(const data::SkillCondition_AnimationEnded&, SkillCondition&, ActiveAbility* ability) {
  const auto progress = ability ? ability->clipProgress() : std::nullopt;
  return !progress || *progress > clipEndShare;
}

// `toFail.chance` is the probability that the condition does not hold.
bool holds(const data::SkillCondition_Chance& toFail, SkillCondition& now, ActiveAbility*) {
  return now.chance.fraction() >= toFail.chance;
}

bool holds(const data::SkillCondition_HealthThreshold& health, SkillCondition& now, ActiveAbility*) {
  const auto caster = now.caster();
  return caster &&
         isComparisonTrue(health.is, caster->CurrentHpNormalized(), std::clamp<float>(health.share, 0, 1));
}
}  // namespace GameLogic
