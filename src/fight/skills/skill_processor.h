#pragma once
#include <memory>
#include <vector>

#include "engine/scene/component.h"
#include "fight/skills/active_ability.h"
#include "fight/skills/skill.h"
#include "player/characters/fighter.h"

namespace GameLogic::Skills {
// Starts, updates and stops the skills of characters. PerkProcessor does this for skills of the squad, such
// as perks.
class SkillProcessor : public Referable {
 public:
  explicit SkillProcessor(Component& routineHandler) : m_routineHandler(routineHandler) {}
  virtual ~SkillProcessor();
  SkillProcessor(const SkillProcessor&) = delete;

  Component& RoutineHandler() const { return *m_routineHandler; }
  // Whether this processor runs skills of the whole squad, such as perks, instead of the skills of
  // characters.
  virtual bool isForSquadPerks() const { return false; }
  const std::vector<Ref<Skill>>& skills() const { return m_skills; }

  void AddManagedSkill(Skill&);
  void RemoveSkill(Skill&);
  // Forgets the skill, and stops it if it is running. Called when the skill is destroyed.
  void onSkillDestroyed(const Skill&);
  void ResetCooldowns();  // makes all skills ready, also those of bosses

  // Starts the skill. If it runs already, goes on to its next sequence. Does nothing if canActivateNow() is
  // false.
  void ActivateSequence(Skill&);
  bool canActivateNow(const Skill&) const;
  bool WillPassPrecondition(const Skill&) const;
  Ref<ActiveAbility> GetActiveAbility(const Skill&) const;  // null if the skill is not in use
  void ActivatePassive(Skill&);
  virtual void ActivateStateSteps(Skill& withEndedStates);

  // Stops the skill and ends its states, whose closing steps then run. Does not start the cooldown.
  virtual void StopSkill(Skill&);
  virtual void StopCharacterSkills(CharacterInstance&, bool triggerCooldown);
  void StopAll();
  void RebuildSkillOfCharacter(CharacterInstance&);

  virtual void Update(float dt);

  // Whether the skill has cooled down and its caster is free. canActivateNow() also checks its precondition.
  virtual bool canUseIgnoringPrecondition(const Skill&) const;

 protected:
  void updateAbilities(float dt);

  std::vector<Ref<Skill>> m_skills;  // in the order in which they were added

 private:
  void startNewAbility(Skill& skill, ::Routine<> (ActiveAbility::*routine)(),
                       std::vector<std::shared_ptr<ActiveAbility>>& addTo);

  Ref<Component> m_routineHandler;
  // The uses of skills that are running now, except passives.
  std::vector<std::shared_ptr<ActiveAbility>> m_activeAbilities;
  // The passive skills that are running now, and the closing steps of skill states that have ended.
  std::vector<std::shared_ptr<ActiveAbility>> m_others;
};

// Runs the squad's perks and the rules of live events. They are skills without a cooldown that belong to no
// single monster.
class PerkProcessor : public SkillProcessor {
 public:
  using SkillProcessor::SkillProcessor;
  bool isForSquadPerks() const override { return true; }
  void ActivateStateSteps(Skill&) override {}
  void StopSkill(Skill&) override;
  void StopCharacterSkills(CharacterInstance&, bool triggerCooldown) override;
  void Update(float dt) override;

  bool canUseIgnoringPrecondition(const Skill&) const override { return true; }
};
}  // namespace GameLogic::Skills
