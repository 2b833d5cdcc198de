#pragma once
#include <memory>
#include <string>
#include <vector>

#include "data/skills/skill_data.h"
#include "engine/system/random.h"
#include "fight/skills/skill_changer.h"
#include "fight/skills/skill_condition.h"

// The parts of a skill at run time. They use a copy of the skill's data, to which the skill tree's changes
// are applied.
namespace GameLogic {
struct StatusEffect;

struct SkillAction : Referable {
  const data::SkillActionData& data;
  std::vector<SkillAction> nested;  // the actions inside this one, if it is a Loop or a Chance
  // Random numbers for the action Chance. They are the same for each character, because the seed is always 0.
  Random chance{0};
  int ticks = 0;  // how often the action DealDamageOverTime has dealt damage since it last began
  std::shared_ptr<StatusEffect> statusEffect;

  SkillAction(Skill&, const data::SkillActionData&);
};

// Conditions that must all hold. They are checked in their order, up to the first one that fails.
class SkillTrigger {
 public:
  SkillTrigger(Skill&, const data::SkillTriggerData&);
  // Whether all conditions hold. Conditions about a range also add everything in range to the ability's
  // targets. `ability` is null for passive actions, and before the skill starts.
  bool IsTriggered(ActiveAbility* ability = nullptr);
  bool IsTriggeredNotEmpty() { return !m_conditions.empty() && IsTriggered(); }
  // Returns the seconds since IsTriggered() last returned true. Only tests read this yet.
  float GetTimeSinceTriggered() const { return m_timeSinceTriggered; }
  std::string LogConditions() const;  // returns one line for each condition
  bool CanWait() const;
  bool endsSequenceOnFail() const { return m_data->m_shouldBreakOnFail; }
  void Update(float dt);
  void ClearRunningStats();

 private:
  const data::SkillTriggerData* m_data;
  std::vector<std::unique_ptr<SkillCondition>> m_conditions;
  float m_timeSinceTriggered = 0;
};

struct SkillProcessingStep {
  SkillTrigger trigger;
  std::vector<SkillAction> actions;
};

// Steps that run when the skill is used (a sequence), or by themselves when their conditions hold (a
// passive).
struct SkillFunction {
  const data::SkillFunctionalData& data;
  SkillTrigger precondition;
  std::vector<SkillProcessingStep> steps;
};

// A state that an action of the skill switches on for some time. Some passive actions run only during a
// state.
struct SkillState {
  const data::StateFunctionalData& data;
  std::vector<SkillProcessingStep> steps;  // steps to run when this state of the skill ends
  bool isActive = false, hasEnded = false;
  float time = 0;  // seconds since this state of the skill began
  // The enabled entries of `data.m_nodes` while the state is active; otherwise empty.
  std::vector<const data::StateNodeData*> nodes = {};
};

// The skill's data with the changes of the skill tree, and the objects that run it.
struct SkillParts {
  data::SkillData data;
  SkillChanger changer;
  std::vector<SkillState> states;
  std::vector<SkillFunction> sequences, passives;

  SkillParts(Skill&, const data::SkillData& record, SkillTree progress);
  SkillParts(const SkillParts&) = delete;
  bool isStateActive(const data::StateNodeData&) const;
  // Whether the passive can run now. Some passives run only during a state of the skill.
  bool isPassiveActive(const SkillFunction& passive) const;
};
}  // namespace GameLogic
