#pragma once
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/motion/state_behaviour.h"
#include "engine/motion/timed_line.h"

using StateName = FreeText;  // of the same layer

// A parameter of an animation graph and the value it has or shall have: `Attack`, `AttackIndex=1`,
// `MultiSkill=no`.
struct ParameterValue {
  std::string name;
  double value = 1;
  bool isWritten = false;  // the value; without one it may be a trigger

  static constexpr std::string_view form = "a parameter, or parameter=number";
  bool parse(std::string_view);
  std::string print() const;
};

// A state of an animation graph.
//   Attack0  clip=bite  when=Attack,AttackIndex=0  next=Idle  :AnimCompleted
//     0.3  effect=Bite
struct AnimationState {
  StateName name;
  FreeText clip;     // of the model
  FreeText speed;    // a number of the graph, or a number
  float length = 0;  // seconds; 0: as long as its clip, else up to its last line
  bool loop = false;
  std::optional<float> blend;  // seconds that its clip takes to replace the one before; else the graph's
  std::vector<ParameterValue> when;  // all must hold for it to begin
  std::vector<StateName> next;       // at its end: the first whose `when` holds, else the last; or `exit`
  std::vector<StateName> only;       // what else may follow it; without this, anything
  std::vector<StateName> givesWay;   // from the second `after` on it makes way for these
  float after = 0;
  std::vector<StateName> pick;  // begins one of these in its place, by a repeatable number
  std::vector<TimedLine> timed;
  std::vector<std::unique_ptr<StateBehaviour>> behaviours;

  std::string place;  // where it is written

  Field part(std::string_view kind) { return addBehaviour(behaviours, kind); }
  void setSource(std::string fileAndLine) { place = std::move(fileAndLine); }
  WORDS(name)
  LINES(timed)
  FIELDS(name, clip, speed, length, loop, blend, when, next, only, givesWay, after, pick, timed)
};

// States of which one is active. The first one written begins, unless `start` names another.
struct AnimationLayer {
  FreeText name;
  StateName start;
  std::vector<AnimationState> states;

  const AnimationState* find(std::string_view state) const;
  WORDS(name)
  LINES(states)
  FIELDS(name, start, states)
};

// How something moves, as authored. A state begins when the trigger of its name is set or the switch of its
// name goes on, or when what its `when` lists holds. Numbers and switches alone do not cut short what a
// trigger has begun.
struct AnimationGraph {
  StateName start;
  std::vector<FreeText> numbers, switches;  // all else that states name are triggers
  float blend = 0;
  std::vector<AnimationState> states;  // as written; once read they are the first layer
  std::vector<AnimationLayer> layers;  // side by side
  bool hasClips = false;               // whether any state has one

  void complete();  // brings it into its final order; throws if states name others that are not there
  void checkContent();
  LINES(states)
  FIELDS(start, numbers, switches, blend, states, layers)
};

// A trigger bears the name of the state that it begins, or it is one of these, which code sets and several
// states may have in their `when`. Rooms say them once and for all, so that the check misses a wrong one.
bool registerTriggers(std::initializer_list<std::string_view>);
bool registerTriggers(const EnumNames&);

// Shared by all who use it, and read anew once nobody does. Throws what is wrong with it.
std::shared_ptr<const AnimationGraph> animationGraph(const std::string& resource);
