#pragma once
#include <vector>

#include "data/skills/conditions.h"
#include "engine/scene/event.h"
#include "engine/space/collider.h"
#include "engine/system/random.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
class ActiveAbility;
class Skill;

// One condition of a trigger, with what it has counted since it was last cleared. The functions in
// conditions/ decide for each kind whether it holds.
class SkillCondition {
 public:
  Skill& skill;
  const data::SkillConditionData& data;

  float seconds = 0;
  float lastStep = 0;
  bool ticking = false;
  int count = 0;                           // number of hits, kills or other events
  double healthBefore = 0, healthNow = 0;  // the caster's health at its last two hits
  // When a character last came into range or left it, in game time. The condition then holds for the whole
  // frame, however often it is checked.
  double lastChangeAt = -1;
  std::vector<Fighter> inside;  // characters that were in range at the last check
  std::vector<Ref<Collider>> thingsInside;
  Random chance{0};
  std::vector<Subscription> subscriptions;

  SkillCondition(Skill&, const data::SkillConditionData&);
  SkillCondition(const SkillCondition&) = delete;

  bool IsTriggered(ActiveAbility* ability);  // null if the skill itself checks it, as for passives
  bool CanWait() const;                      // whether a step can wait until the condition holds
  void Update(float dt);
  void ClearRunningStats();
  Fighter caster() const;
};
}  // namespace GameLogic
