#pragma once
#include <vector>

#include "data/skills/conditions.h"
#include "engine/scene/event.h"
#include "engine/space/collider.h"
#include "engine/system/random.h"
#include "player/characters/fighter.h"

namespace GameLogic {
class ActiveAbility;
class Skill;

// One condition of a SkillTrigger, with its counters and timers. holds() in conditions/ evaluates it.
class SkillCondition {
 public:
  Skill& skill;
  const data::SkillConditionData& data;

  float seconds = 0;
  float lastStep = 0;
  bool ticking = false;
  int count = 0;  // hits, kills or other events to which the skill has not reacted yet
  // Two successive values of the caster's health. The condition `Damaged` holds if `healthNow` is lower than
  // `healthBefore`.
  double healthBefore = 0, healthNow = 0;
  // Game time when a target last came into the condition's range or left it; -1: never.
  double lastChangeAt = -1;
  std::vector<Fighter> inside;  // characters that earlier checks have found in range
  std::vector<Ref<Collider>> thingsInside;
  Random chance{0};
  std::vector<Subscription> subscriptions;

  SkillCondition(Skill&, const data::SkillConditionData&);
  SkillCondition(const SkillCondition&) = delete;

  // Whether the condition holds. `ability` is null before the skill starts, and for passives, which start by
  // themselves.
  bool IsTriggered(ActiveAbility* ability);
  bool CanWait() const;  // whether a step of the skill can wait until the condition holds
  void Update(float dt);
  void ClearRunningStats();
  Fighter caster() const;
};
}  // namespace GameLogic
