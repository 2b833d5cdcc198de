#pragma once
#include <variant>

#include "data/skills/actions.h"
#include "engine/fields/demands.h"

namespace data {
// The types of conditions that a skill can check before it acts.
ENUM(SkillConditionType, None, UserActivated, TimeElapsed, AnimationPointReached, AnimationEnded,
     TimeElapsedSinceLastStep, TimeLoopPerTime, Damaged = 100, Healed, Expired, Killed, EnemyKilled = 200,
     BuildingKilled, Chance, TargetEntersRange, AttackHit, SkillUsed, MonsterSwapped, HealthThreshold,
     TargetExitsRange, TargetInRange, SkillBreak)

ENUM(SkillAnimationPointType, Point_0, Point_1, Point_2, Point_3, Point_4, Point_5, Point_6, Point_7)
ENUM(RelationalOperatorType, LessThan, LessThanOrEqual, Equal, GreaterThan, GreaterThanOrEqual)

// One struct for each type of condition in a skill. Its members are the values that the skill's text file
// sets.
namespace condition {
struct NoValues {
  FIELDS()
};
struct Nothing : NoValues {};
struct UserActivated : NoValues {};
struct AnimationEnded : NoValues {};
struct Damaged : NoValues {};
struct Healed : NoValues {};
struct Expired : NoValues {};
struct Killed : NoValues {};
struct BuildingKilled : NoValues {};
struct MonsterSwapped : NoValues {};
struct SkillBreak : NoValues {};
struct Time {
  float seconds = 0;
  FIELDS(seconds)
};
struct TimeElapsed : Time {};
struct TimeElapsedSinceLastStep : Time {};
struct TimeLoopPerTime : Time {};
struct AnimationPointReached {
  SkillAnimationPointType point{};
  FIELDS(point)
};
struct Chance {
  Share chance;  // despite its name, the probability that the condition does not hold
  FIELDS(chance)
};
struct Hits {  // which hits or kills are counted
  bool normal = false, skills = false, footsteps = false;
  bool onlyThisSkill = false, notThisSkill = false;
  bool all = false;  // for EnemyKilled: whether several kills at the same time count as one
  FIELDS(normal, skills, footsteps, onlyThisSkill, notThisSkill, all)
};
struct EnemyKilled : Hits {};
struct AttackHit : Hits {};
struct SkillUsed {
  CooldownReductionType skills{};
  FIELDS(skills)
};
struct HealthThreshold {
  RelationalOperatorType is = RelationalOperatorType::Equal;
  Share share;
  FIELDS(is, share)
};
struct Range : TargetArea {
  TargetGroupType group{};
  TargetSelectionType who = TargetSelectionType::Enemies;
  bool reverse = false;  // only for TargetInRange: if true, the condition holds while nobody is in range
  FIELDS_OF(TargetArea, group, who, reverse)
};
struct TargetEntersRange : Range {};
struct TargetExitsRange : Range {};
struct TargetInRange : Range {};
}  // namespace condition

struct SkillConditionData {
  using Values = std::variant<
      condition::Nothing, condition::UserActivated, condition::TimeElapsed, condition::AnimationPointReached,
      condition::AnimationEnded, condition::TimeElapsedSinceLastStep, condition::TimeLoopPerTime,
      condition::Damaged, condition::Healed, condition::Expired, condition::Killed, condition::EnemyKilled,
      condition::BuildingKilled, condition::Chance, condition::TargetEntersRange, condition::AttackHit,
      condition::SkillUsed, condition::MonsterSwapped, condition::HealthThreshold,
      condition::TargetExitsRange, condition::TargetInRange, condition::SkillBreak>;
  SkillConditionType m_type = SkillConditionType::UserActivated;
  FreeText m_id;
  bool m_isEnabled = true;
  Values m_values;  // the condition's values; fields() chooses their type by m_type

  static constexpr std::string_view words = "m_type, m_id";
  void fields(const FieldWalk&);
  void checkContent() const;
};
}  // namespace data
