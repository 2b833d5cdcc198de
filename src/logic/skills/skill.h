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

// A skill of one character or of the squad. Its owner holds the object, and a SkillProcessor updates it.
class Skill : public SkillInstance {
 public:
  Skills::SkillProcessor& SkillProcessor;
  const data::SkillData& Data;  // as in the table, without the changes that the skill tree makes
  float CooldownTimeRemaining = 0;
  float TimeElapsed = 0;  // seconds since the cooldown began
  // What the player has unlocked in the skill's tree. Rebuild() copies it from the monster again.
  SkillTree TreeProgress;
  StatusEffectOriginEnum Origin;

  Skill(Skills::SkillProcessor&, Fighter caster, const data::SkillData&, SkillTree = {});
  ~Skill();

  Fighter Caster() const;  // the active monster, if the skill belongs to the squad
  const SkillParts& parts() const { return *m_parts; }
  std::shared_ptr<SkillParts> sharedParts() const { return m_parts; }
  size_t sequences() const;
  bool canUseNextSequence() const;  // whether the player can use its next sequence now
  bool IsSequencedSkill() const { return sequences() > 1; }
  bool IsMultiAbilitySkill() const;

  // ---- Cooldown, in seconds
  bool IsOnCooldown() const { return CooldownTimeRemaining > 0; }
  float NormalizedCooldownTimeRemaining() const;
  void StartCooldown();
  void ResetCooldown() { CooldownTimeRemaining = 0; }
  void ReduceCooldownByPercentage(float share);  // takes this share of the whole cooldown off what is left
  // From now on the cooldown is the table's times this factor, and upgrades no longer change it.
  void OverrideCooldown(float factor);

  // ---- States
  void ActivateState(std::string_view id);
  void DeactivateState(std::string_view id);
  void deactivateStates();

  void Update(float dt);
  void Rebuild();  // call it when the skill tree has changed
  void IncrementSequence();

  // ---- What the skill's actions start or hold, until the skill is stopped
  RoutineHandle startUntilStopped(RoutineBody);
  void lockOtherSkills(bool);  // true: the caster cannot use its other skills
  void hold(Token);
  void CleanUp();  // stops the routines and releases the tokens that actions have left

 private:
  float fullCooldown() const;
  void end(SkillState&);

  const Ref<Skills::SkillProcessor> m_processor;  // when the game ends it is destroyed before its skills
  Fighter m_caster;
  std::shared_ptr<SkillParts> m_parts;
  float m_cooldown = 0;           // full length of the last cooldown
  float m_cooldownReduction = 0;  // share by which the next cooldown will be shorter
  float m_cooldownOverride = -1;  // in seconds; below 0: the table's cooldown holds
  int m_extraUses = 0;            // uses that perks have allowed since the last cooldown
  size_t m_sequenceIndex = 0;
  std::vector<RoutineHandle> m_running;
  std::vector<Token> m_holds;
  Token m_lock;
};
}  // namespace GameLogic
