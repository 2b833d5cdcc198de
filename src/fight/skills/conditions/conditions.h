#pragma once
#include "data/skills/conditions.h"
#include "fight/skills/skill_condition.h"

// The functions holds() check a skill's conditions. ActiveAbility is null for passive actions, and before the
// skill starts.
namespace GameLogic {
inline bool holds(const data::condition::Nothing&, SkillCondition&, ActiveAbility*) { return true; }
inline bool holds(const data::condition::UserActivated&, SkillCondition&, ActiveAbility*) { return true; }

// ---- Conditions in moments.cpp: time, chance, the caster's animation and health
bool holds(const data::condition::TimeElapsed&, SkillCondition&, ActiveAbility*);
bool holds(const data::condition::TimeElapsedSinceLastStep& sinceFirstCheck, SkillCondition&, ActiveAbility*);
bool holds(const data::condition::TimeLoopPerTime& interval, SkillCondition&, ActiveAbility*);
bool holds(const data::condition::AnimationPointReached&, SkillCondition&, ActiveAbility*);
bool holds(const data::condition::AnimationEnded&, SkillCondition&, ActiveAbility*);
bool holds(const data::condition::Chance& toFail, SkillCondition&, ActiveAbility*);
bool holds(const data::condition::HealthThreshold&, SkillCondition&, ActiveAbility*);

// ---- Conditions in news.cpp: events of the fight, such as a hit or a kill
bool holds(const data::condition::Damaged&, SkillCondition&, ActiveAbility*);
bool holds(const data::condition::EnemyKilled&, SkillCondition&, ActiveAbility*);
bool holds(const data::condition::AttackHit&, SkillCondition&, ActiveAbility*);
bool holds(const data::condition::BuildingKilled&, SkillCondition&, ActiveAbility*);
bool holds(const data::condition::SkillUsed&, SkillCondition&, ActiveAbility*);
bool holds(const data::condition::MonsterSwapped&, SkillCondition&, ActiveAbility*);
bool holds(const data::condition::SkillBreak&, SkillCondition&, ActiveAbility*);

// ---- Conditions in range.cpp: who is near the caster
bool holds(const data::condition::TargetEntersRange&, SkillCondition&, ActiveAbility* addTargetsTo);
bool holds(const data::condition::TargetExitsRange&, SkillCondition&, ActiveAbility* addTargetsTo);
bool holds(const data::condition::TargetInRange&, SkillCondition&, ActiveAbility* addTargetsTo);

// ---- Conditions that are not implemented: no skill should use them
bool holds(const data::condition::Healed&, SkillCondition&, ActiveAbility*);   // always true
bool holds(const data::condition::Expired&, SkillCondition&, ActiveAbility*);  // always false
bool holds(const data::condition::Killed&, SkillCondition&, ActiveAbility*);   // always false

// ---- Events that conditions wait for
// Subscribes to the events of the fight that the condition needs. Most types of condition need none.
template <class Values>
void listenToFight(const Values&, SkillCondition&) {}
void listenToFight(const data::condition::Damaged&, SkillCondition&);
void listenToFight(const data::condition::EnemyKilled&, SkillCondition&);
void listenToFight(const data::condition::AttackHit&, SkillCondition&);
void listenToFight(const data::condition::BuildingKilled&, SkillCondition&);
void listenToFight(const data::condition::SkillUsed&, SkillCondition&);
void listenToFight(const data::condition::MonsterSwapped&, SkillCondition&);
void listenToFight(const data::condition::SkillBreak&, SkillCondition&);
}  // namespace GameLogic
