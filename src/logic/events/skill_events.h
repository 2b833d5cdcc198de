#pragma once
#include <string>

#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "engine/scene/vector.h"
#include "logic/characters/fighter.h"

namespace data {
enum class AudioSourceType : int;
enum class SkillAnimationType : int;
enum class SkillType : int;
}  // namespace data

namespace GameLogic {
class Skill;
class SkillInstance;
struct GroundArea;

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

// Something to be seen while a skill works.
struct SkillEffect {
  enum Moment { Starts, Triggered, Outro };  // the last two are moments of one that plays

  std::string effect, triggeredEffect;  // as content names them
  Moment moment = Starts;
  Ref<CharacterInstance> source, target;  // it lies on the target, if there is one
  Vector3 offset;
  bool isParented = false;  // it goes along with him
  int locator = -1;         // which place on him; less than 0: at his feet
  float lifespan = 0;       // seconds; 0: as long as it takes
  float scale = 1;
  bool endsWithTarget = false;
  bool endsWithPhase = false;  // of the run
  Ref<Skill> skill;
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

  Event<const GroundArea&> TargetsSought;  // a skill has looked there for somebody

  // ---- what is to be seen and heard
  Event<const SkillEffect&> SkillEffectPlayed;
  Event<Ref<CharacterInstance>, const std::string& /*effect*/, bool /*atOnce*/> SkillEffectEnded;
  Event<Ref<Skill>> SkillStopped;  // and with it what went along with its caster
  Event<Ref<CharacterInstance>, const std::string& /*property*/, int /*value*/> SkillMaterialChanged;
  Event<Ref<CharacterInstance>, data::AudioSourceType> SkillSoundPlayed;

  // A boss charges a skill that can be broken.
  Event<Fighter, float /*chargeTime*/, float /*castTime*/> CharacterSkillChargeUpStarted;
  Event<Fighter> SkillBreakActivated;

  Event<Fighter> CharacterSkillsChanged;  // has others on its buttons
  Event<Fighter, Ref<SkillInstance>> CharacterSkillRankUpped;
  Event<Ref<SkillInstance>> SkillInspected;
};
SkillEvents& skillEvents();
}  // namespace GameLogic
