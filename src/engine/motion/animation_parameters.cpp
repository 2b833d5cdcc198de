#include "engine/motion/animation_parameters.h"

#include <algorithm>
#include <utility>

AnimationParameters::AnimationParameters(const AnimationGraph& graph) {
  for (auto& name : graph.numbers) add(name, Parameter::Number);
  for (auto& name : graph.switches) add(name, Parameter::Switch);
  for (auto& layer : graph.layers) {
    for (auto& state : layer.states) {
      if (state.when.empty()) add(state.name, Parameter::Trigger);
      for (auto& condition : state.when) add(condition.name, Parameter::Trigger);
    }
  }
}

void AnimationParameters::add(const std::string& name, Parameter::Kind kind) {
  m_all.try_emplace(name, Parameter{kind});
}

AnimationParameters::Parameter* AnimationParameters::find(std::string_view name) {
  const auto found = m_all.find(name);
  return found == m_all.end() ? nullptr : &found->second;
}
const AnimationParameters::Parameter* AnimationParameters::find(std::string_view name) const {
  return const_cast<AnimationParameters*>(this)->find(name);
}

void AnimationParameters::setCanStartState(Parameter& parameter, bool canStartState) {
  m_canStartCount += int(canStartState) - int(parameter.canStartState);
  parameter.canStartState = canStartState;
  parameter.isUsed = false;
}

double AnimationParameters::get(std::string_view name) const {
  const Parameter* parameter = find(name);
  return parameter ? parameter->value : 0;
}

void AnimationParameters::set(std::string_view name, double value) {
  Parameter* parameter = find(name);
  if (!parameter || parameter->value == value) return;
  if (parameter->kind == Parameter::Trigger) return;
  parameter->value = value;
  setCanStartState(*parameter, parameter->kind == Parameter::Switch && value != 0);
  ++m_changes;
}

void AnimationParameters::setTrigger(std::string_view name) {
  Parameter* parameter = find(name);
  if (!parameter || parameter->kind != Parameter::Trigger) return;
  parameter->value = 1;
  setCanStartState(*parameter, true);
  ++m_changes;
}

void AnimationParameters::resetTrigger(std::string_view name) {
  if (Parameter* parameter = find(name)) resetTrigger(*parameter);
}
void AnimationParameters::resetTrigger(Parameter& parameter) {
  if (parameter.kind != Parameter::Trigger) return;
  parameter.value = 0;
  setCanStartState(parameter, false);
}

void AnimationParameters::resetAllTriggers() {
  for (auto& [name, parameter] : m_all) resetTrigger(parameter);
}

void AnimationParameters::copyFrom(const AnimationParameters& other) {
  for (auto& [name, parameter] : m_all) {
    const Parameter* source = other.find(name);
    if (source && source->kind == parameter.kind) set(name, source->value);
  }
}

bool AnimationParameters::match(const AnimationState& state) const {
  return std::ranges::all_of(state.when,
                             [&](auto& condition) { return get(condition.name) == condition.value; });
}

bool AnimationParameters::shouldStart(const AnimationState& state) const {
  if (state.when.empty()) {
    const Parameter* name = find(state.name);
    return name && name->canStartState;
  }
  const bool isCalled = std::ranges::any_of(state.when, [&](auto& condition) {
    const Parameter* parameter = find(condition.name);
    return parameter->kind == Parameter::Trigger && parameter->canStartState;
  });
  return isCalled && match(state);
}

void AnimationParameters::markTriggersUsed(const AnimationState& state) {
  const auto markUsed = [&](std::string_view name) {
    if (Parameter* parameter = find(name)) parameter->isUsed = m_isAnyUsed = true;
  };
  if (state.when.empty()) markUsed(state.name);
  for (auto& condition : state.when) markUsed(condition.name);
}

void AnimationParameters::resetUsedTriggers() {
  if (!std::exchange(m_isAnyUsed, false)) return;
  for (auto& [name, parameter] : m_all) {
    if (!parameter.isUsed) continue;
    setCanStartState(parameter, false);
    if (parameter.kind == Parameter::Trigger) parameter.value = 0;
  }
}
