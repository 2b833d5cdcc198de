#pragma once
#include "data/skills/conditions.h"
#include "fight/skills/skill_condition.h"

// The functions holds() check a skill's conditions. ActiveAbility is null for passive actions, and before the
// skill starts.
namespace GameLogic {
inline bool holds(const data::SkillCondition_Nothing&, SkillCondition&, ActiveAbility*) { return true; }
inline bool holds(const data::SkillCondition_UserActivated&, SkillCondition&, ActiveAbility*) { return true; }

// ---- Conditions in moments.cpp: time, chance, the caster's animation and health
bool holds(const data::SkillCondition_TimeElapsed&, SkillCondition&, ActiveAbility*);
bool holds(const data::SkillCondition_TimeElapsedSinceLastStep& sinceFirstCheck, SkillCondition&,
           ActiveAbility*);
bool holds(const data::SkillCondition_TimeLoopPerTime& interval, SkillCondition&, ActiveAbility*);
bool holds(const data::SkillCondition_AnimationPointReached&, SkillCondition&, ActiveAbility*);
bool holds(const data::SkillCondition_AnimationEnded&, SkillCondition&, ActiveAbility*);
bool holds(const data::SkillCondition_Chance& toFail, SkillCondition&, ActiveAbility*);
bool holds(const data::SkillCondition_HealthThreshold&, SkillCondition&, ActiveAbility*);

// ---- Conditions in news.cpp: events of the fight, such as a hit or a kill
bool holds(const data::SkillCondition_Damaged&, SkillCondition&, ActiveAbility*);
bool holds(const data::SkillCondition_EnemyKilled&, SkillCondition&, ActiveAbility*);
bool holds(const data::SkillCondition_AttackHit&, SkillCondition&, ActiveAbility*);
bool holds(const data::SkillCondition_BuildingKilled&, SkillCondition&, ActiveAbility*);
bool holds(const data::SkillCondition_SkillUsed&, SkillCondition&, ActiveAbility*);
bool holds(const data::SkillCondition_MonsterSwapped&, SkillCondition&, ActiveAbility*);
bool holds(const data::SkillCondition_SkillBreak&, SkillCondition&, ActiveAbility*);

// ---- Conditions in range.cpp: who is near the caster
bool holds(const data::SkillCondition_TargetEntersRange&, SkillCondition&, ActiveAbility* addTargetsTo);
bool holds(const data::SkillCondition_TargetExitsRange&, SkillCondition&, ActiveAbility* addTargetsTo);
bool holds(const data::SkillCondition_TargetInRange&, SkillCondition&, ActiveAbility* addTargetsTo);

// ---- Conditions that are not implemented: no skill should use them
bool holds(const data::SkillCondition_Healed&, SkillCondition&, ActiveAbility*);   // always true
bool holds(const data::SkillCondition_Expired&, SkillCondition&, ActiveAbility*);  // always false
bool holds(const data::SkillCondition_Killed&, SkillCondition&, ActiveAbility*);   // always false

// ---- Events that conditions wait for
// Subscribes to the events of the fight that the condition needs. Most types of condition need none.
template <class Values>
void listenToFight(const Values&, SkillCondition&) {}
void listenToFight(const data::SkillCondition_Damaged&, SkillCondition&);
void listenToFight(const data::SkillCondition_EnemyKilled&, SkillCondition&);
void listenToFight(const data::SkillCondition_AttackHit&, SkillCondition&);
void listenToFight(const data::SkillCondition_BuildingKilled&, SkillCondition&);
void listenToFight(const data::SkillCondition_SkillUsed&, SkillCondition&);
void listenToFight(const data::SkillCondition_MonsterSwapped&, SkillCondition&);
void listenToFight(const data::SkillCondition_SkillBreak&, SkillCondition&);
}  // namespace GameLogic
