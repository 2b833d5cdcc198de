#pragma once
#include <memory>
#include <vector>

#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "logic/characters/fighter.h"
#include "logic/characters/skill_slots.h"
#include "logic/player/skill_tree.h"
#include "logic/skills/origin.h"

namespace data {
struct SkillData;
}

namespace GameLogic {
namespace Skills {
class SkillProcessor;
}
class ActiveAbility;
struct SkillParts;
struct SkillState;

// A skill of one character or of the squad.
class Skill : public SkillInstance {
 public:
  Skills::SkillProcessor& SkillProcessor;
  const data::SkillData& Data;  // the row of the table, without the changes that the skill tree makes
  float CooldownTimeRemaining = 0;
  float TimeElapsed = 0;  // seconds since the cooldown began. Nothing reads this yet
  // What the player has unlocked in this skill's tree; Rebuild() updates it.
  SkillTree TreeProgress;
  StatusEffectOriginEnum Origin;

  Skill(Skills::SkillProcessor&, Fighter caster, const data::SkillData&, SkillTree = {});
  ~Skill();

  Fighter Caster() const;  // the character that uses the skill; for a skill of the squad, the active monster
  const SkillParts& parts() const { return *m_parts; }
  std::shared_ptr<SkillParts> sharedParts() const { return m_parts; }
  size_t sequenceCount() const;
  // Whether the player can tap the skill again now, for its next actions.
  bool canUseNextSequence() const;
  bool IsSequencedSkill() const { return sequenceCount() > 1; }
  bool IsMultiAbilitySkill() const;

  // ---- Cooldown, in seconds
  bool IsOnCooldown() const { return CooldownTimeRemaining > 0; }
  float NormalizedCooldownTimeRemaining() const;
  void StartCooldown();
  void ResetCooldown() { CooldownTimeRemaining = 0; }
  // Shortens the cooldown, or the coming one, by this share of its full length.
  void ReduceCooldownByPercentage(float share);
  // Sets further cooldowns to `factor` times the value in the table.
  void OverrideCooldown(float factor);

  // ---- States of the skill. Some passives run only during a state
  void ActivateState(std::string_view id);
  void DeactivateState(std::string_view id);
  void deactivateStates();

  void Update(float dt);
  // Applies changes of the skill tree, and ends the cooldown.
  void Rebuild();
  void IncrementSequence();

  // ---- Routines and tokens of the skill's actions. CleanUp() ends them
  RoutineHandle startUntilStopped(RoutineBody);
  // Locks or unlocks the caster's skills; CleanUp() unlocks them too.
  void lockSkillsOfCaster(bool);
  void holdUntilStopped(Token);
  // Stops the routines that the skill's actions have started, and releases their tokens.
  void CleanUp();

 private:
  float cooldownBeforePerks() const;
  void end(SkillState&);

  // At the end of the game, the processor is destroyed before its skills.
  const Ref<Skills::SkillProcessor> m_processor;
  Fighter m_caster;
  std::shared_ptr<SkillParts> m_parts;
  float m_cooldown = 0;           // full length of the current or last cooldown, in seconds
  float m_cooldownReduction = 0;  // share by which the next cooldown will be shorter
  float m_cooldownOverride = -1;  // replaces the skill's own cooldown, in seconds; below 0: not set
  int m_extraUses = 0;            // extra uses since the last cooldown, which some perks allow
  size_t m_sequenceIndex = 0;
  std::vector<RoutineHandle> m_running;
  std::vector<Token> m_holds;
  Token m_lock;
};
}  // namespace GameLogic
