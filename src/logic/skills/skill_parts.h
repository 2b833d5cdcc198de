#pragma once
#include <memory>
#include <string>
#include <vector>

#include "data/skills/skill_data.h"
#include "engine/system/random.h"
#include "logic/skills/skill_changer.h"
#include "logic/skills/skill_condition.h"

// The parts of a skill at run time, with the changes of its skill tree.
namespace GameLogic {
struct StatusEffect;

struct SkillAction : Referable {
  const data::SkillActionData& data;
  std::vector<SkillAction> nested;  // the actions inside this one, if it is a Loop or a Chance
  // Random numbers for the action Chance. With the same seed, all characters get the same results.
  Random chance{0};
  int ticks = 0;  // how often the action DealDamageOverTime has dealt damage since it last began
  std::shared_ptr<StatusEffect> statusEffect;

  SkillAction(Skill&, const data::SkillActionData&);
};

// Conditions that must all hold before a part of a skill runs.
class SkillTrigger {
 public:
  SkillTrigger(Skill&, const data::SkillTriggerData&);
  // Whether all conditions hold. `ability` can be null.
  bool IsTriggered(ActiveAbility* ability = nullptr);
  bool IsTriggeredNotEmpty() { return !m_conditions.empty() && IsTriggered(); }
  // Returns the seconds since IsTriggered() was last true. Only tests use it.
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

// A sequence or a passive of a skill, with steps that run one after the other.
struct SkillFunction {
  const data::SkillFunctionalData& data;
  SkillTrigger precondition;
  std::vector<SkillProcessingStep> steps;
};

// A state that an action of the skill switches on for some time.
struct SkillState {
  const data::StateFunctionalData& data;
  std::vector<SkillProcessingStep> steps;  // steps to run when this state of the skill ends
  bool isActive = false, hasEnded = false;
  float time = 0;  // seconds since this state of the skill began
  // The enabled entries of `data.m_nodes` while the state is active; otherwise empty.
  std::vector<const data::StateNodeData*> nodes = {};
};

// All parts of a skill, and its data as changed by the skill tree.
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
