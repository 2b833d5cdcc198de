#pragma once
#include "data/enums/skills.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "logic/characters/fighter.h"

namespace GameLogic {
class Skill;
class SkillInstance;

// A character uses a skill. One from a skill tree has no type but brings itself.
struct SkillUse {
  Fighter character;
  data::SkillType skillType{};
  float buildupTime = 0;
  Ref<Skill> skill;
  int SkillID = 0;  // its button, from 0
  Fighter TargetCharacter;
  int EnemiesAround = 0;  // when it was executed
};

struct SkillEvents {
  // In the order in which they happen
  ListEvent<const SkillUse&> CharacterSkillActivated;
  ListEvent<const SkillUse&> CharacterSkillBuildupCompleted;
  ListEvent<const SkillUse&> CharacterSkillExecuted;
  Event<Fighter, data::SkillType> CharacterSkillCooldownEnded;
  Event<> SkillCooldownsReset;  // all of them are ready at once

  ListEvent<Fighter, data::SkillAnimationType> CharacterSkillPlayActivated;
  ListEvent<Fighter, data::SkillType> CharacterSkillStopped;
  Event<Fighter, data::SkillType> CharacterSkillFinishedExecuting;  // a sequence ran out or broke off

  // A boss charges a skill that can be broken.
  Event<Fighter, float /*chargeTime*/, float /*castTime*/> CharacterSkillChargeUpStarted;
  Event<Fighter> SkillBreakActivated;

  Event<Fighter> CharacterSkillsChanged;  // has others on its buttons
  Event<Fighter, Ref<SkillInstance>> CharacterSkillRankUpped;
  Event<Ref<SkillInstance>> SkillInspected;
};
SkillEvents& skillEvents();
}  // namespace GameLogic
