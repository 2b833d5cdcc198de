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

// A skill of one character, or of the squad. Whoever owns it keeps it; its processor keeps it going.
class Skill : public SkillInstance {
 public:
  Skills::SkillProcessor& SkillProcessor;
  const data::SkillData& Data;  // as the table has it
  float CooldownTimeRemaining = 0;
  float TimeElapsed = 0;   // since the cooldown began
  SkillTree TreeProgress;  // read when it is built; a monster's comes from the monster
  StatusEffectOriginEnum Origin;

  Skill(Skills::SkillProcessor&, Fighter caster, const data::SkillData&, SkillTree = {});
  ~Skill();

  Fighter Caster() const;  // what belongs to the squad acts through the monster that fights
  const SkillParts& parts() const { return *m_parts; }
  std::shared_ptr<SkillParts> sharedParts() const { return m_parts; }
  size_t sequences() const;
  bool canGoOn() const;  // its next sequence waits for a tap
  bool IsSequencedSkill() const { return sequences() > 1; }
  bool IsMultiAbilitySkill() const;

  // ---- its cooldown
  bool IsOnCooldown() const { return CooldownTimeRemaining > 0; }
  float NormalizedCooldownTimeRemaining() const;
  void StartCooldown();
  void ResetCooldown() { CooldownTimeRemaining = 0; }
  void ReduceCooldownByPercentage(float share);  // of the whole
  void OverrideCooldown(float factor);           // of the table's, whatever upgrades say

  // ---- its states
  void ActivateState(std::string_view id);
  void DeactivateState(std::string_view id);
  void deactivateStates();

  void Update(float dt);
  void Rebuild();  // after its tree has grown
  void IncrementSequence();

  // ---- what its actions leave behind, until it is stopped
  RoutineHandle startUntilStopped(RoutineBody);
  void lockOtherSkills(bool);  // the caster cannot use any other skill meanwhile
  void hold(Token);
  void CleanUp();  // ends and gives back all of it

 private:
  float fullCooldown() const;
  void end(SkillState&);

  const Ref<Skills::SkillProcessor> m_processor;  // gone before it when the game ends
  Fighter m_caster;
  std::shared_ptr<SkillParts> m_parts;
  float m_cooldown = 0;           // that was last started
  float m_cooldownReduction = 0;  // by this share the next one is shorter
  float m_cooldownOverride = -1;  // seconds; below 0: none
  int m_extraUses = 0;            // since it last had to wait
  size_t m_sequenceIndex = 0;
  std::vector<RoutineHandle> m_running;
  std::vector<Token> m_holds;
  Token m_lock;
};
}  // namespace GameLogic
