#pragma once
#include <memory>
#include <string>
#include <vector>

#include "data/skills/skill_data.h"
#include "engine/system/random.h"
#include "logic/skills/skill_changer.h"
#include "logic/skills/skill_condition.h"

// The parts of a skill at run time. Each refers to its record in the tables, and keeps what changes while the
// skill is used.
namespace GameLogic {
struct StatusEffect;

struct SkillAction : Referable {
  const data::SkillActionData& data;
  std::vector<SkillAction> nested;  // for loops and chances
  // The seed is always the same, so that all characters with this skill get the same results.
  Random chance{0};
  int ticks = 0;  // how often damage over time has been dealt since the last use
  std::shared_ptr<StatusEffect> statusEffect;

  SkillAction(Skill&, const data::SkillActionData&);
};

// Holds when all of its conditions hold. They are checked in their order; after the first one that fails the
// others are not checked.
class SkillTrigger {
 public:
  SkillTrigger(Skill&, const data::SkillTriggerData&);
  bool IsTriggered(ActiveAbility* ability = nullptr);  // null: the skill itself asks, as for passives
  bool IsTriggeredNotEmpty() { return !m_conditions.empty() && IsTriggered(); }
  float GetTimeSinceTriggered() const { return m_timeSinceTriggered; }  // seconds
  std::string LogConditions() const;                                    // one line for each condition
  bool CanWait() const;
  bool breaksOnFail() const { return m_data->m_shouldBreakOnFail; }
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

// Steps that run in their order: a sequence runs when the skill is used, a passive runs by itself when its
// conditions hold.
struct SkillFunction {
  const data::SkillFunctionalData& data;
  SkillTrigger precondition;
  std::vector<SkillProcessingStep> steps;
};

struct SkillState {
  const data::StateFunctionalData& data;
  std::vector<SkillProcessingStep> steps;  // to run when the state ends
  bool isActive = false, hasEnded = false;
  float time = 0;                                      // seconds since it began
  std::vector<const data::StateNodeData*> nodes = {};  // those that are switched on
};

// A skill with the changes that its tree and its states make. A running ability keeps its parts, even when
// the skill is rebuilt.
struct SkillParts {
  data::SkillData data;
  SkillChanger changer;
  std::vector<SkillState> states;
  std::vector<SkillFunction> sequences, passives;

  SkillParts(Skill&, const data::SkillData& record, SkillTree progress);
  SkillParts(const SkillParts&) = delete;
  bool isOn(const data::StateNodeData&) const;
  // Whether the passive is active now; some are only during a state.
  bool isPassiveActive(const SkillFunction& passive) const;
};
}  // namespace GameLogic
