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
  // The unlocked nodes of this skill's tree. For a monster, Rebuild() updates them.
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

  // ---- Cooldown
  bool IsOnCooldown() const { return CooldownTimeRemaining > 0; }
  float NormalizedCooldownTimeRemaining() const;
  void StartCooldown();
  void ResetCooldown() { CooldownTimeRemaining = 0; }
  // Shortens the cooldown by this share of its full length, even if it begins only after this use.
  void ReduceCooldownByPercentage(float share);
  // Makes later cooldowns `factor` times as long as the skill's table row says.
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

  // At the end of the game, the processor is destroyed before its skills. This is then null.
  const Ref<Skills::SkillProcessor> m_processor;
  Fighter m_caster;
  std::shared_ptr<SkillParts> m_parts;
  float m_cooldown = 0;           // full length of the current or last cooldown, in seconds
  float m_cooldownReduction = 0;  // share by which the next cooldown will be shorter
  float m_cooldownOverride = -1;  // replaces the skill's own cooldown, in seconds; below 0: not set
  int m_extraUses = 0;            // uses without a cooldown in a row, which some perks allow
  size_t m_sequenceIndex = 0;
  std::vector<RoutineHandle> m_running;
  std::vector<Token> m_holds;
  Token m_lock;
};
}  // namespace GameLogic
