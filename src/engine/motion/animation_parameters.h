#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/motion/animation_graph.h"

// Values by which code controls an animation graph. Names that the graph lacks are ignored, and read as 0.
class AnimationParameters {
 public:
  AnimationParameters() = default;
  explicit AnimationParameters(const AnimationGraph&);

  bool has(std::string_view name) const { return m_all.contains(name); }
  double get(std::string_view name) const;
  void set(std::string_view name, double value);
  void setTrigger(std::string_view);
  void resetTrigger(std::string_view);
  void resetAllTriggers();
  void copyFrom(const AnimationParameters&);  // copies numbers and switches, but no triggers

  bool match(const AnimationState&) const;  // whether all conditions in the state's `when` hold
  // Like match(), but only if a trigger in `when` was just set. An empty `when`: see AnimationState::when.
  bool shouldStart(const AnimationState&) const;
  // Marks the state's triggers as used. Other layers can still react to them until resetUsedTriggers() is
  // called.
  void markTriggersUsed(const AnimationState&);
  void resetUsedTriggers();
  // Returns a counter that grows when a value changes or a trigger is set.
  int changeCount() const { return m_changes; }
  // Whether any parameter can start a state, such as a trigger that is set.
  bool canStartSomeState() const { return m_canStartCount > 0; }

 private:
  struct Parameter {
    enum Kind { Number, Switch, Trigger } kind;
    double value = 0;
    // Whether a state can begin because of this parameter: a trigger was set, or a switch was switched on.
    bool canStartState = false;
    bool isUsed = false;
  };
  // Faster than std::hash. Length, first and last letter nearly always differ among the few names of a graph.
  struct Hash {
    using is_transparent = void;
    size_t operator()(std::string_view name) const {
      return name.empty() ? 0 : name.size() * 1009 + size_t(name.front()) * 31 + size_t(name.back());
    }
  };
  void add(const std::string& name, Parameter::Kind);
  void setCanStartState(Parameter&, bool canStartState);
  void resetTrigger(Parameter&);
  Parameter* find(std::string_view name);
  const Parameter* find(std::string_view name) const;

  std::unordered_map<std::string, Parameter, Hash, std::equal_to<>> m_all;
  int m_changes = 0;
  int m_canStartCount = 0;  // number of parameters whose `canStartState` is true
  bool m_isAnyUsed = false;
};
