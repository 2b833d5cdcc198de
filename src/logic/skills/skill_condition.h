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

// One condition of a trigger, with what it has seen since it was last cleared. How each kind answers stands
// in conditions/.
class SkillCondition {
 public:
  Skill& skill;
  const data::SkillConditionData& data;

  float seconds = 0;
  float lastStep = 0;
  bool ticking = false;
  int count = 0;                           // hits, kills …
  double healthBefore = 0, healthNow = 0;  // of the caster, at the last two hits
  double heldAt = -1;           // for who came or left: whoever asks in the same frame hears the same
  std::vector<Fighter> inside;  // who was in range
  std::vector<Ref<Collider>> thingsInside;
  Random chance{0};
  std::vector<Subscription> subscriptions;

  SkillCondition(Skill&, const data::SkillConditionData&);
  SkillCondition(const SkillCondition&) = delete;

  bool IsTriggered(ActiveAbility* ability);  // none: the skill itself asks
  bool CanWait() const;                      // a step can wait until it holds
  void Update(float dt);
  void ClearRunningStats();
  Fighter caster() const;
};
}  // namespace GameLogic
