#pragma once
#include "data/enums/skills.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"

namespace GameLogic {
class CharacterInstance;
class Skill;
class SkillInstance;

// A character uses a skill. One from a skill tree has no type but brings itself.
struct SkillUse {
  Ref<CharacterInstance> character;
  data::SkillType skillType{};
  float buildupTime = 0;
  Ref<Skill> skill;
  int SkillID = 0;  // its button, from 0
  Ref<CharacterInstance> TargetCharacter;
  int EnemiesAround = 0;  // when it was executed
};

struct SkillEvents {
  // In the order in which they happen
  ListEvent<const SkillUse&> CharacterSkillActivated;
  ListEvent<const SkillUse&> CharacterSkillBuildupCompleted;
  ListEvent<const SkillUse&> CharacterSkillExecuted;
  Event<Ref<CharacterInstance>, data::SkillType> CharacterSkillCooldownEnded;
  Event<> SkillCooldownsReset;  // all of them are ready at once

  ListEvent<Ref<CharacterInstance>, data::SkillAnimationType> CharacterSkillPlayActivated;
  ListEvent<Ref<CharacterInstance>, data::SkillType> CharacterSkillStopped;
  Event<Ref<CharacterInstance>, data::SkillType>
      CharacterSkillFinishedExecuting;  // a sequence ran out or broke off

  // A boss charges a skill that can be broken.
  Event<Ref<CharacterInstance>, float /*chargeTime*/, float /*castTime*/> CharacterSkillChargeUpStarted;
  Event<Ref<CharacterInstance>> SkillBreakActivated;

  Event<Ref<CharacterInstance>> CharacterSkillsChanged;  // has others on its buttons
  Event<Ref<CharacterInstance>, Ref<SkillInstance>> CharacterSkillRankUpped;
  Event<Ref<SkillInstance>> SkillInspected;
};
SkillEvents& skillEvents();
}  // namespace GameLogic
