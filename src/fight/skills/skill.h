#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/routine.h"
#include "engine/system/token.h"
#include "fight/characters/skill_slots.h"
#include "fight/skills/origin.h"
#include "player/characters/fighter.h"
#include "player/characters/skill_tree.h"

namespace data {
enum class SkillAnimationType : int;
struct SkillData;
}  // namespace data

namespace GameLogic {
namespace Skills {
class SkillProcessor;
}
class ActiveAbility;
struct SkillParts;
struct SkillState;

// A skill of one character or of the squad. The character, or SquadPerkSystem, owns the object.
class Skill : public SkillInstance {
 public:
  Skills::SkillProcessor& SkillProcessor;
  const data::SkillData& Data;  // the row of the table, without the changes that the skill tree makes
  float CooldownTimeRemaining = 0;
  float TimeElapsed = 0;  // seconds since the cooldown began. Nothing reads this yet
  // What is unlocked in the skill's tree. For a monster's skill, Rebuild() copies this state from the
  // monster's data.
  SkillTree TreeProgress;
  StatusEffectOriginEnum Origin;

  Skill(Skills::SkillProcessor&, Fighter caster, const data::SkillData&, SkillTree = {});
  ~Skill();

  Fighter Caster() const;  // the character that uses the skill; for a skill of the squad, the active monster
  const SkillParts& parts() const { return *m_parts; }
  std::shared_ptr<SkillParts> sharedParts() const { return m_parts; }
  size_t sequenceCount() const;
  // Whether the player can tap the skill again now, for its next actions. Only developer tools call this.
  bool canUseNextSequence() const;
  bool IsSequencedSkill() const { return sequenceCount() > 1; }
  bool IsMultiAbilitySkill() const;  // if true, the skill's button makes no sound when the skill is ready
  std::optional<data::SkillAnimationType> firstAnimation() const;  // none if the skill plays no animation

  // ---- Cooldown
  bool IsOnCooldown() const { return CooldownTimeRemaining > 0; }
  float NormalizedCooldownTimeRemaining() const;
  void StartCooldown();
  void ResetCooldown() { CooldownTimeRemaining = 0; }
  // Shortens the cooldown by this share of its usual length, not of the time that is left.
  void ReduceCooldownByPercentage(float share);
  // Makes later cooldowns `factor` times as long as in the table. Perks still change them, but the skill tree
  // does not.
  void OverrideCooldown(float factor);

  // ---- Updating the skill, its states and its sequence of actions
  void ActivateState(std::string_view id);
  void DeactivateState(std::string_view id);
  void deactivateStates();

  void Update(float dt);
  // Creates the skill's parts again, and ends its cooldown. Call it when the skill tree has changed.
  void Rebuild();
  void IncrementSequence();

  // ---- What the skill's actions start, and CleanUp() ends
  RoutineHandle startUntilStopped(RoutineBody);
  // With true, the caster cannot use any skill until a call with false, or until this skill is stopped.
  void lockSkillsOfCaster(bool);
  void holdUntilStopped(Token);
  // Ends what startUntilStopped(), lockSkillsOfCaster() and holdUntilStopped() have started for this skill.
  void CleanUp();

 private:
  float cooldownBeforePerks() const;
  void end(SkillState&);

  // Null once the processor is destroyed. At the end of the game, that happens before its skills are
  // destroyed.
  const Ref<Skills::SkillProcessor> m_processor;
  Fighter m_caster;
  std::shared_ptr<SkillParts> m_parts;
  float m_cooldown = 0;  // full length of the current or last cooldown, in seconds
  // Seconds that replace the cooldown of the table and of the skill tree; below 0: nothing replaces it.
  float m_cooldownOverride = -1;
  // Extra uses of the skill since its last cooldown. Some perks allow a number of uses before the cooldown
  // begins.
  int m_extraUses = 0;
  size_t m_sequenceIndex = 0;
  std::vector<RoutineHandle> m_running;
  std::vector<Token> m_holds;
  Token m_lock;
};
}  // namespace GameLogic
