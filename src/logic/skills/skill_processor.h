#pragma once
#include <memory>
#include <vector>

#include "engine/scene/component.h"
#include "logic/characters/fighter.h"
#include "logic/skills/active_ability.h"
#include "logic/skills/skill.h"

namespace GameLogic::Skills {
// Keeps skills going: their cooldowns, states and passives, and whatever is used. Those of characters; the
// squad's have a processor of their own.
class SkillProcessor : public Referable {
 public:
  explicit SkillProcessor(Component& routineHandler) : m_routineHandler(routineHandler) {}
  virtual ~SkillProcessor();
  SkillProcessor(const SkillProcessor&) = delete;

  Component& RoutineHandler() const { return *m_routineHandler; }
  virtual bool isForSquad() const { return false; }  // a skill that nobody casts is the fighting monster's
  const std::vector<Ref<Skill>>& skills() const { return m_skills; }

  void AddManagedSkill(Skill&);
  void RemoveSkill(Skill&);
  void forget(const Skill&);  // it is no more
  void ResetCooldowns();      // only the player's: a boss waits for his

  // Uses the skill, or its next sequence while that is possible.
  void ActivateSequence(Skill&);
  bool willActivate(const Skill&) const;  // now
  bool WillPassPrecondition(const Skill&) const;
  Ref<ActiveAbility> GetActiveAbility(const Skill&) const;  // none if it is not in use
  void ActivatePassive(Skill&);
  virtual void ActivateStateSteps(Skill&);

  // What it does ends, its states too, and all that it has taken is given back. The skill stays.
  virtual void StopSkill(Skill&);
  virtual void StopCharacterSkills(CharacterInstance&, bool triggerCooldown);
  void StopAll();
  void RebuildSkillOfCharacter(CharacterInstance&);

  virtual void Update(float dt);

  // Not while it cools down, or its caster is busy.
  virtual bool canUse(const Skill&) const;

 protected:
  void updateAbilities(float dt);

  std::vector<Ref<Skill>> m_skills;  // in the order in which they came

 private:
  void begin(Skill&, ::Routine<> (ActiveAbility::*routine)(), std::vector<std::shared_ptr<ActiveAbility>>&);

  Ref<Component> m_routineHandler;
  std::vector<std::shared_ptr<ActiveAbility>> m_activeAbilities;  // that run sequences
  std::vector<std::shared_ptr<ActiveAbility>> m_others;           // passives, and states that end
};

// For skills that belong to the squad: its perks and the rules of events. They may have no caster, never wait
// for a cooldown, and go on when a boss comes.
class PerkProcessor : public SkillProcessor {
 public:
  using SkillProcessor::SkillProcessor;
  bool isForSquad() const override { return true; }
  void ActivateStateSteps(Skill&) override {}
  void StopSkill(Skill&) override;
  void StopCharacterSkills(CharacterInstance&, bool triggerCooldown) override;
  void Update(float dt) override;

  bool canUse(const Skill&) const override { return true; }
};
}  // namespace GameLogic::Skills
