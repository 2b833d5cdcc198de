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
struct SkillCondition_NoValues {
  FIELDS()
};
struct SkillCondition_Nothing : SkillCondition_NoValues {};
struct SkillCondition_UserActivated : SkillCondition_NoValues {};
struct SkillCondition_AnimationEnded : SkillCondition_NoValues {};
struct SkillCondition_Damaged : SkillCondition_NoValues {};
struct SkillCondition_Healed : SkillCondition_NoValues {};
struct SkillCondition_Expired : SkillCondition_NoValues {};
struct SkillCondition_Killed : SkillCondition_NoValues {};
struct SkillCondition_BuildingKilled : SkillCondition_NoValues {};
struct SkillCondition_MonsterSwapped : SkillCondition_NoValues {};
struct SkillCondition_SkillBreak : SkillCondition_NoValues {};
struct SkillCondition_Time {
  float seconds = 0;
  FIELDS(seconds)
};
struct SkillCondition_TimeElapsed : SkillCondition_Time {};
struct SkillCondition_TimeElapsedSinceLastStep : SkillCondition_Time {};
struct SkillCondition_TimeLoopPerTime : SkillCondition_Time {};
struct SkillCondition_AnimationPointReached {
  SkillAnimationPointType point{};
  FIELDS(point)
};
struct SkillCondition_Chance {
  Share chance;  // despite its name, the probability that the condition does not hold
  FIELDS(chance)
};
struct SkillCondition_Hits {  // which hits or kills are counted
  bool normal = false, skills = false, footsteps = false;
  bool onlyThisSkill = false, notThisSkill = false;
  bool all = false;  // for EnemyKilled: whether several kills at the same time count as one
  FIELDS(normal, skills, footsteps, onlyThisSkill, notThisSkill, all)
};
struct SkillCondition_EnemyKilled : SkillCondition_Hits {};
struct SkillCondition_AttackHit : SkillCondition_Hits {};
struct SkillCondition_SkillUsed {
  CooldownReductionType skills{};
  FIELDS(skills)
};
struct SkillCondition_HealthThreshold {
  RelationalOperatorType is = RelationalOperatorType::Equal;
  Share share;
  FIELDS(is, share)
};
struct SkillCondition_Range : TargetArea {
  TargetGroupType group{};
  TargetSelectionType who = TargetSelectionType::Enemies;
  bool reverse = false;  // only for TargetInRange: if true, the condition holds while nobody is in range
  FIELDS_OF(TargetArea, group, who, reverse)
};
struct SkillCondition_TargetEntersRange : SkillCondition_Range {};
struct SkillCondition_TargetExitsRange : SkillCondition_Range {};
struct SkillCondition_TargetInRange : SkillCondition_Range {};

struct SkillConditionData {
  using Values =
      std::variant<SkillCondition_Nothing, SkillCondition_UserActivated, SkillCondition_TimeElapsed,
                   SkillCondition_AnimationPointReached, SkillCondition_AnimationEnded,
                   SkillCondition_TimeElapsedSinceLastStep, SkillCondition_TimeLoopPerTime,
                   SkillCondition_Damaged, SkillCondition_Healed, SkillCondition_Expired,
                   SkillCondition_Killed, SkillCondition_EnemyKilled, SkillCondition_BuildingKilled,
                   SkillCondition_Chance, SkillCondition_TargetEntersRange, SkillCondition_AttackHit,
                   SkillCondition_SkillUsed, SkillCondition_MonsterSwapped, SkillCondition_HealthThreshold,
                   SkillCondition_TargetExitsRange, SkillCondition_TargetInRange, SkillCondition_SkillBreak>;
  SkillConditionType m_type = SkillConditionType::UserActivated;
  FreeText m_id;
  bool m_isEnabled = true;
  Values m_values;  // the condition's values; fields() chooses their type by m_type

  static constexpr std::string_view words = "m_type, m_id";
  void fields(const FieldWalk&);
  void checkContent() const;
};
}  // namespace data
