#pragma once
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/animation_parameters.h"
#include "engine/motion/layer_player.h"
#include "engine/motion/model.h"
#include "engine/motion/runs_on.h"

class Animator;

struct StateChange {
  Ref<Animator> animator;
  std::string state;
  int layer;
};

// Moves an object and all below it by an animation graph: `:Animator Animations/Monster`. It
// goes on undrawn, so rules of play may wait for its states and clips.
class Animator : public Component {
 public:
  Name<"animation graph"> graph;
  RunsOn runsOn = RunsOn::Usual;
  float speed = 1;
  bool keepsState = false;  // while its object is off; else it starts anew with it
  WORDS(graph)
  FIELDS(graph, runsOn, speed, keepsState)

  // ---- what it is told. A name that the graph lacks takes nothing and is 0.
  void setTrigger(std::string_view);  // as play() and follow(): nothing while the object is inactive
  void resetTrigger(std::string_view name) { parameters().resetTrigger(name); }
  void resetAllTriggers() { parameters().resetAllTriggers(); }
  void set(std::string_view name, double value) { parameters().set(name, value); }  // a number or a switch
  double get(std::string_view name) { return parameters().get(name); }
  bool has(std::string_view name) { return parameters().has(name); }

  // ---- its states
  struct State {
    std::string_view name;
    double length = 0;    // seconds, at speed 1
    double progress = 0;  // 0 to 1, and on past 1 while the state lasts
    bool blends = false;  // the clip of the state before is still seen
  };
  State state(int layer = 0);
  bool hasState(std::string_view state, int layer = 0);
  void play(std::string_view state, int layer = 0, double progress = 0);  // it is seen in this frame
  void blendTo(std::string_view state);  // the same, but what is seen now goes over into it
  // Does as the other does: speed, clock, numbers, switches and states, but no triggers.
  void follow(Animator& other);
  // The speed at which the current state lasts so many seconds, from 0.01 to 10. 0 seconds: its own length.
  float speedForDuration(double seconds, int layer = 0);

  Event<const StateChange&> entered, left;
  Event<> graphExited;  // a state led to `exit`
  LineEvent news;       // of lines with `event=`

  template <class T>
  std::vector<T*> behaviours();  // of all states

  // ---- the model that it moves, on this object or below
  Ref<Model> model();
  double clipLength(std::string_view clip);  // 0 if the model has no such clip

  AnimationParameters& parameters();
  void checkContent();
  float blend() const { return m_graph->blend; }

 private:
  bool ready();  // reads the graph when it is needed first
  LayerPlayer* layer(int number);
  void showClips();
  void created() override { runsOn = timeOf(object(), runsOn); }
  void enabled() override;
  void disabled() override;
  void animate() override;

  std::string m_loaded;
  std::shared_ptr<const AnimationGraph> m_graph;
  AnimationParameters m_parameters;
  std::deque<LayerPlayer> m_layers;
  Ref<Model> m_model;
  bool m_startsAnew = true;
  COMPONENT(Animator)
};

template <class T>
std::vector<T*> Animator::behaviours() {
  std::vector<T*> found;
  if (!ready()) return found;
  for (auto& layer : m_layers) {
    for (auto& [state, behaviour] : layer.behaviours) {
      if (auto* one = dynamic_cast<T*>(behaviour.get())) found.push_back(one);
    }
  }
  return found;
}
