#pragma once
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/motion/state_behaviour.h"
#include "engine/motion/timed_line.h"

using StateName = FreeText;  // the name of a state in the same layer

// A parameter of an animation graph, and the value that a state's `when` expects or that a cutscene sets:
// `AttackIndex=1`.
struct ParameterValue {
  std::string name;
  double value = 1;
  // Whether a value was written, as in `AttackIndex=1`. Triggers have none, as in `Attack`.
  bool isWritten = false;

  static constexpr std::string_view form = "a parameter, or parameter=number";
  bool parse(std::string_view);
  std::string print() const;
};

// A state of an animation graph. The second line of this example starts the effect Bite after 0.3 seconds:
//   Attack0  clip=bite  when=Attack,AttackIndex=0  next=Idle
//     0.3  effect=Bite
struct AnimationState {
  StateName name;
  FreeText clip;   // a clip of the model; empty: none
  FreeText speed;  // how fast the state plays: a number, or the name of a number parameter; empty: 1
  // Duration in seconds. 0: that of the clip or, without a clip, the time of the last entry in `timed`.
  float length = 0;
  // Second at which the state begins, to skip what is not worth seeing. Its earlier sounds and effects start
  // at once.
  float from = 0;
  bool loop = false;
  // Seconds in which the pose blends from the previous state's clip to this one's. None: the graph's `blend`.
  std::optional<float> blend;
  // Conditions that start this state if all of them hold. Empty: the trigger or switch with the state's name.
  std::vector<ParameterValue> when;
  // Which state begins when this one ends: the first in this list whose conditions are true, or else the
  // last. The name `exit` stands for the layer's start state.
  std::vector<StateName> next;
  // If not empty, the graph's parameters can start only these states, and those in `givesWay`, while this
  // state plays.
  std::vector<StateName> only;
  // After `after` seconds, one of these states can interrupt this one: the first whose conditions are true.
  std::vector<StateName> givesWay;
  float after = 0;              // seconds, at speed 1, before a state in `givesWay` can interrupt this one
  std::vector<StateName> pick;  // if not empty, one of these begins in place of this state, at random
  std::vector<TimedLine> timed;
  std::vector<std::unique_ptr<StateBehaviour>> behaviours;

  std::string place;  // file and line, for error messages

  Field addPart(std::string_view kind) { return addBehaviour(behaviours, kind); }
  void setSource(std::string fileAndLine) { place = std::move(fileAndLine); }
  WORDS(name)
  LINES(timed)
  FIELDS(name, clip, speed, length, from, loop, blend, when, next, only, givesWay, after, pick, timed)
};

// A group of states, one of which is active. The first one in the file begins, unless `start` names another
// one.
struct AnimationLayer {
  FreeText name;
  StateName start;
  std::vector<AnimationState> states;

  const AnimationState* find(std::string_view state) const;
  WORDS(name)
  LINES(states)
  FIELDS(name, start, states)
};

// The states of an animation, and what leads from one to the next. docs/content.md explains the rules.
struct AnimationGraph {
  StateName start;
  // Names of the parameters that are numbers or switches. All other names in a state's `when` are triggers.
  std::vector<FreeText> numbers, switches;
  float blend = 0;
  // The states that content writes directly into the graph. completeAfterReading() makes them the first layer
  // in `layers`.
  std::vector<AnimationState> states;
  std::vector<AnimationLayer> layers;  // layers that play at the same time
  bool hasClips = false;               // whether any state has a clip

  // Completes the graph after it was read. Throws if the graph has an error, such as an unknown state.
  void completeAfterReading();
  void checkContent();
  LINES(states)
  FIELDS(start, numbers, switches, blend, states, layers)
};

// Tells the content check that the game's code sets the animation triggers with these names.
bool registerTriggersSetByCode(std::initializer_list<std::string_view>);
bool registerTriggersSetByCode(const EnumNames&);

// Returns an animation graph from content/, which all callers share. Throws if the graph has an error.
std::shared_ptr<const AnimationGraph> animationGraph(const std::string& resource);
