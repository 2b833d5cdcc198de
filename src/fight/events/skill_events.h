#pragma once
#include <string>

#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "engine/scene/vector.h"
#include "player/characters/fighter.h"

namespace data {
enum class AudioSourceType : int;
enum class SkillAnimationType : int;
enum class SkillType : int;
}  // namespace data

namespace GameLogic {
class Skill;
class SkillInstance;
struct GroundArea;

// One use of a skill. If `skill` is null, `skillType` says which skill it is.
struct SkillExecutionStats {
  Fighter character;
  data::SkillType skillType{};
  float buildupTime = 0;
  Ref<Skill> skill;
  int SkillID = 0;  // index of the character's skill, from 0
  Fighter TargetCharacter;
  int EnemiesAround = 0;  // number of enemies near the character; nothing sets it yet
};

// A visual effect of a skill.
struct SkillEffect {
  // `Starts`: a new effect begins. `Triggered` and `Outro`: later moments of an effect that is already
  // playing.
  enum Moment { Starts, Triggered, Outro };

  // Names of visual effects. If `moment` is Triggered and `effect` is still playing, `triggeredEffect`
  // starts, too.
  std::string effect, triggeredEffect;
  Moment moment = Starts;
  // The visual effect appears at the target, or at the source if there is no target.
  Ref<CharacterInstance> source, target;
  Vector3 offset;
  // Whether the effect moves with the character. If `locator` is 0 or more, it always does.
  bool isParented = false;
  int locator = -1;    // index of a place on the character's body; below 0: its feet
  float lifespan = 0;  // seconds; 0: until the effect ends by itself
  float scale = 1;
  bool endsWithTarget = false;
  bool endsWithPhase = false;  // the effect ends when the fight stops, also for a menu
  Ref<Skill> skill;
};

struct SkillEvents {
  // Despite its name, raised only for skills that the player taps. Characters also use skills by themselves.
  ListEvent<const SkillExecutionStats&> CharacterSkillActivated;
  // Nothing in the game raises CharacterSkillBuildupCompleted and CharacterSkillExecuted yet.
  ListEvent<const SkillExecutionStats&> CharacterSkillBuildupCompleted;
  ListEvent<const SkillExecutionStats&> CharacterSkillExecuted;
  Event<Fighter, data::SkillType> CharacterSkillCooldownEnded;
  Event<> SkillCooldownsReset;  // raise it to make all skills ready, also those of bosses

  ListEvent<Fighter, data::SkillAnimationType> CharacterSkillPlayActivated;
  ListEvent<Fighter, data::SkillType> CharacterSkillStopped;
  // A sequence of a skill's actions has ended by itself. A skill can have several, one for each tap.
  Event<Fighter, data::SkillType> CharacterSkillFinishedExecuting;

  Event<const GroundArea&> TargetsSought;  // a skill has searched this area for targets

  Event<const SkillEffect&> SkillEffectPlayed;
  Event<Ref<CharacterInstance>, const std::string& /*effect*/, bool /*atOnce*/> SkillEffectEnded;
  Event<Ref<Skill>> SkillStopped;  // the skill has stopped; its visual effects attached to characters end
  Event<Ref<CharacterInstance>, const std::string& /*property*/, int /*value*/> SkillMaterialChanged;
  Event<Ref<CharacterInstance>, data::AudioSourceType> SkillSoundPlayed;

  // A defender charges a skill. If it is a boss, the player can interrupt the skill: see SkillBreakSystem.
  Event<Fighter, float /*chargeTime*/, float /*castTime*/> CharacterSkillChargeUpStarted;
  Event<Fighter> SkillBreakActivated;

  // One of the character's skills has been replaced, or the character has just become the active monster.
  Event<Fighter> CharacterSkillsChanged;
  Event<Fighter, Ref<SkillInstance>> CharacterSkillRankUpped;
  Event<Ref<SkillInstance>> SkillInspected;
};
SkillEvents& skillEvents();
}  // namespace GameLogic
