#pragma once
#include <memory>
#include <string>
#include <vector>

#include "data/skills/skill_data.h"
#include "engine/system/random.h"
#include "logic/skills/skill_changer.h"
#include "logic/skills/skill_condition.h"

// What a skill is made of while it is played: its records, each with what it remembers.
namespace GameLogic {
struct StatusEffect;

struct SkillAction : Referable {
  const data::SkillActionData& data;
  std::vector<SkillAction> nested;  // of loops and chances
  Random chance{0};                 // the same luck for all who have the skill
  int ticks = 0;                    // of damage over time: so many are done since it was last begun
  std::shared_ptr<StatusEffect> statusEffect;

  SkillAction(Skill&, const data::SkillActionData&);
};

// Holds when all of its conditions do. They are asked in turn, and none after the first that does not hold.
class SkillTrigger {
 public:
  SkillTrigger(Skill&, const data::SkillTriggerData&);
  bool IsTriggered(ActiveAbility* ability = nullptr);  // without one: for the skill itself
  bool IsTriggeredNotEmpty() { return !m_conditions.empty() && IsTriggered(); }
  float GetTimeSinceTriggered() const { return m_timeSinceTriggered; }  // seconds
  std::string LogConditions() const;                                    // a line for each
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

// A sequence or a passive.
struct SkillFunction {
  const data::SkillFunctionalData& data;
  SkillTrigger precondition;
  std::vector<SkillProcessingStep> steps;
};

struct SkillState {
  const data::StateFunctionalData& data;
  std::vector<SkillProcessingStep> steps;  // when it ends
  bool isActive = false, hasEnded = false;
  float time = 0;                                      // since it began
  std::vector<const data::StateNodeData*> nodes = {};  // that are on
};

// A skill as its owner has it now. An ability that runs keeps the parts with which it began.
struct SkillParts {
  data::SkillData data;
  SkillChanger changer;
  std::vector<SkillState> states;
  std::vector<SkillFunction> sequences, passives;

  SkillParts(Skill&, const data::SkillData& record, SkillTree progress);
  SkillParts(const SkillParts&) = delete;
  bool isOn(const data::StateNodeData&) const;
  bool runs(const SkillFunction& passive) const;  // some do only while a state lasts
};
}  // namespace GameLogic
