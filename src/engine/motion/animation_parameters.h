#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/motion/animation_graph.h"

// What an animation graph is told from outside: numbers, switches and triggers. A name that the graph lacks
// takes nothing and is 0.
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
  void copyFrom(const AnimationParameters&);  // all but triggers

  bool match(const AnimationState&) const;  // all that its `when` lists
  // Whether a trigger, or a switch that has just gone on, asks for the state.
  bool hasTriggerFor(const AnimationState&) const;
  // These calls have been heard. They end with the frame, so that every layer hears them.
  void use(const AnimationState&);
  void endFrame();
  int changes() const { return m_changes; }           // grows with everything that is told
  bool hasAnyTrigger() const { return m_calls > 0; }  // without it, hasTriggerFor() is true of no state

 private:
  struct Parameter {
    enum Kind { Number, Switch, Trigger } kind;
    double value = 0;
    bool calls = false;  // a trigger that is set, a switch that went on
    bool isUsed = false;
  };
  struct Hash {  // a graph has few names, and their ends tell them apart
    using is_transparent = void;
    size_t operator()(std::string_view name) const {
      return name.empty() ? 0 : name.size() * 1009 + size_t(name.front()) * 31 + size_t(name.back());
    }
  };
  void add(const std::string& name, Parameter::Kind);
  void call(Parameter&, bool calls);
  void resetTrigger(Parameter&);
  Parameter* find(std::string_view name);
  const Parameter* find(std::string_view name) const;

  std::unordered_map<std::string, Parameter, Hash, std::equal_to<>> m_all;
  int m_changes = 0;
  int m_calls = 0;  // how many parameters call
  bool m_isAnyUsed = false;
};
