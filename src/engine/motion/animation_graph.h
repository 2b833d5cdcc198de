#pragma once
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/motion/state_behaviour.h"
#include "engine/motion/timed_line.h"

using StateName = FreeText;  // the name of a state in the same layer

// A parameter of an animation graph with a value, such as `AttackIndex=1`.
struct ParameterValue {
  std::string name;
  double value = 1;
  // Whether a value was written: true for `AttackIndex=1`, false for `Attack`.
  bool isWritten = false;

  static constexpr std::string_view form = "a parameter, or parameter=number";
  bool parse(std::string_view);
  std::string print() const;
};

// A state of an animation graph: it plays a clip and, at set times, sounds, effects and so on.
struct AnimationState {
  StateName name;
  FreeText clip;   // a clip of the model; empty: none
  FreeText speed;  // how fast the state plays: a number, or the name of a number parameter; empty: 1
  // Duration in seconds; 0: that of the clip or, without a clip, up to the last entry in `timed`.
  float length = 0;
  bool loop = false;
  // Seconds in which the state's clip fades in; none: the graph's `blend`.
  std::optional<float> blend;
  // Conditions that start this state; empty: the trigger or switch with its name.
  std::vector<ParameterValue> when;
  // The first of these whose `when` holds follows this state, otherwise the last.
  std::vector<StateName> next;
  // While this state plays, parameters can start only these and those in `givesWay`; empty: any state.
  std::vector<StateName> only;
  // States that interrupt this one after `after` seconds, once their `when` holds.
  std::vector<StateName> givesWay;
  float after = 0;              // seconds, at speed 1, before a state in `givesWay` can interrupt this one
  std::vector<StateName> pick;  // if not empty, one of these begins in place of this state, at random
  std::vector<TimedLine> timed;
  std::vector<std::unique_ptr<StateBehaviour>> behaviours;

  std::string place;  // file and line, for error messages

  Field part(std::string_view kind) { return addBehaviour(behaviours, kind); }
  void setSource(std::string fileAndLine) { place = std::move(fileAndLine); }
  WORDS(name)
  LINES(timed)
  FIELDS(name, clip, speed, length, loop, blend, when, next, only, givesWay, after, pick, timed)
};

// A group of states of an animation graph, one of which plays at a time.
struct AnimationLayer {
  FreeText name;
  StateName start;  // the state that begins; empty: the first one
  std::vector<AnimationState> states;

  const AnimationState* find(std::string_view state) const;
  WORDS(name)
  LINES(states)
  FIELDS(name, start, states)
};

// An animation's states and what starts them, as docs/content.md explains.
struct AnimationGraph {
  StateName start;
  // Parameters that are numbers or switches; all others are triggers.
  std::vector<FreeText> numbers, switches;
  float blend = 0;
  // States that are written without a layer; complete() gives them one.
  std::vector<AnimationState> states;
  std::vector<AnimationLayer> layers;  // layers that play at the same time
  bool hasClips = false;               // whether any state has a clip

  // Prepares the graph after it was read; throws if it has an error.
  void complete();
  void checkContent();
  LINES(states)
  FIELDS(start, numbers, switches, blend, states, layers)
};

// Registers triggers that code sets, so that states can name them in `when`.
bool registerTriggers(std::initializer_list<std::string_view>);
bool registerTriggers(const EnumNames&);

// Returns an animation graph from content/; throws if it has an error.
std::shared_ptr<const AnimationGraph> animationGraph(const std::string& resource);
