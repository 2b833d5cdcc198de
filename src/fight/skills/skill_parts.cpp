#include "fight/skills/skill_parts.h"

#include <algorithm>

#include "engine/loop/trace.h"
#include "fight/skills/actions/actions.h"
#include "fight/skills/skill.h"

namespace GameLogic {
namespace {
template <class Record>
std::vector<SkillProcessingStep> stepsOf(Skill& skill, const Record& record) {
  std::vector<SkillProcessingStep> steps;
  for (auto& step : record.m_steps) {
    if (!step.m_isEnabled) continue;
    auto& built = steps.emplace_back(SkillTrigger(skill, step.m_trigger));
    for (auto& action : step.m_actions) {
      if (action.m_isEnabled) built.actions.emplace_back(skill, action);
    }
  }
  return steps;
}

std::vector<SkillFunction> functionsOf(Skill& skill, const std::vector<data::SkillFunctionalData>& records) {
  std::vector<SkillFunction> functions;
  for (auto& record : records) {
    if (record.m_isEnabled)
      functions.emplace_back(record, SkillTrigger(skill, record.m_precondition), stepsOf(skill, record));
  }
  return functions;
}
}  // namespace

SkillAction::SkillAction(Skill& skill, const data::SkillActionData& record) : data(record) {
  for (auto& inner : record.m_nestedActions) {
    if (inner.m_isEnabled) nested.emplace_back(skill, inner);
  }
  prepareStatusEffect(*this, skill);
}

// ---- SkillTrigger: a group of conditions

SkillTrigger::SkillTrigger(Skill& skill, const data::SkillTriggerData& record) : m_data(&record) {
  for (auto& condition : record.m_conditions) {
    if (condition.m_isEnabled && condition.m_type != data::SkillConditionType::None)
      m_conditions.push_back(std::make_unique<SkillCondition>(skill, condition));
  }
}

bool SkillTrigger::IsTriggered(ActiveAbility* ability) {
  const auto holds = [&](auto& condition) { return condition->IsTriggered(ability); };
  if (!std::ranges::all_of(m_conditions, holds)) return false;
  if (m_data->m_shouldDebugOnTrigger)
    trace("SkillTriggered", {{"after", m_timeSinceTriggered}, {"conditions", LogConditions()}});
  m_timeSinceTriggered = 0;
  return true;
}
std::string SkillTrigger::LogConditions() const {
  std::string lines;
  for (auto& condition : m_conditions) {
    lines += "ID: " + condition->data.m_id + ", DESC: " + std::string(nameOf(condition->data.m_type)) + "\n";
  }
  return lines;
}
bool SkillTrigger::CanWait() const {
  return std::ranges::all_of(m_conditions, [](auto& condition) { return condition->CanWait(); });
}
void SkillTrigger::Update(float dt) {
  for (auto& condition : m_conditions) condition->Update(dt);
  m_timeSinceTriggered += dt;
}
void SkillTrigger::ClearRunningStats() {
  for (auto& condition : m_conditions) condition->ClearRunningStats();
}

// ---- SkillParts: all parts of one skill

SkillParts::SkillParts(Skill& skill, const data::SkillData& record, SkillTree progress) : data(record) {
  changer.TreeProgress = std::move(progress);
  changer.Initialise(record.m_skillTree);
  data.m_skillTree.clear();
  for (auto& [id, change] : changer.componentChanges()) data::applyChange(change.ChangeData, data);
  for (auto& state : data.m_states) {
    if (!state.m_isEnabled) continue;
    for (auto& node : state.m_nodes) changer.AddNode(node);
  }
  for (auto& [id, change] : changer.componentChanges()) {
    if (change.StateNode) data::applyChange(change.ChangeData, data);
  }
  for (auto& state : data.m_states) {
    if (state.m_isEnabled) states.push_back({state, stepsOf(skill, state)});
  }
  sequences = functionsOf(skill, data.m_sequences);
  passives = functionsOf(skill, data.m_passives);
}

bool SkillParts::isStateActive(const data::StateNodeData& node) const {
  return std::ranges::any_of(states, [&](auto& state) { return std::ranges::count(state.nodes, &node) > 0; });
}

bool SkillParts::isPassiveActive(const SkillFunction& passive) const {
  const auto* change = changer.GetSkillComponentChange(passive.data.m_id);
  return !change || !change->StateNode || isStateActive(*change->StateNode);
}
}  // namespace GameLogic
