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

// Animates an object and everything below it. Also works without a window: the game's rules wait for some
// animations.
class Animator : public Component {
 public:
  Name<"animation graph"> graph;
  RunsOn runsOn = RunsOn::Usual;
  float speed = 1;
  // Whether the graph keeps its state while the object is inactive. Otherwise it begins again at its start.
  bool keepsState = false;
  WORDS(graph)
  FIELDS(graph, runsOn, speed, keepsState)

  // ---- Parameters of the graph. Names that the graph does not have are ignored; get() returns 0 for them
  void setTrigger(std::string_view);  // sets a trigger; does nothing while the object is inactive
  void resetTrigger(std::string_view name) { parameters().resetTrigger(name); }
  void resetAllTriggers() { parameters().resetAllTriggers(); }
  // Sets a number or a switch of the animation graph. The value 0 turns a switch off.
  void set(std::string_view name, double value) { parameters().set(name, value); }
  double get(std::string_view name) { return parameters().get(name); }
  bool hasParameter(std::string_view name) { return parameters().has(name); }

  // ---- States and events of the graph
  struct State {
    std::string_view name;
    double length = 0;  // in seconds, at speed 1
    // 0 at the state's start, 1 at its end, and more if the state then loops or stays.
    double progress = 0;
    bool blends = false;  // whether the clip of the previous state is still fading out
  };
  State state(int layer = 0);
  bool hasState(std::string_view state, int layer = 0);
  // Begins the state at once, without blending, at this `progress` (1: its end). Does nothing while the
  // object is inactive.
  void play(std::string_view state, int layer = 0, double progress = 0);
  // Begins the state at once, with the blending that the animation graph sets for it. Skips the seconds
  // before `from`; their sounds and effects start at once. Does nothing while the object is inactive.
  void blendTo(std::string_view state, double from = 0);
  // Copies the speed, clock, numbers and switches of the other animator. Copies its states, too, but only if
  // this animator's object is active.
  void copyStatesFrom(Animator& other);
  // Returns the length of the current state divided by `seconds`, for use as `speed`: at least 0.01 and at
  // most 10. Returns 1 for 0 seconds.
  float speedForDuration(double seconds, int layer = 0);

  Event<const StateChange&> entered, left;
  Event<> graphExited;  // raised after a state with `next=exit`; so far only tests listen to it
  // Raised when an animation state reaches a line with `event=`, such as `0.5 event=StartFog`.
  LineEvent timedLineEvents;

  template <class T>
  std::vector<T*> behaviours();  // returns all StateBehaviours of type T in the graph

  // ---- The animated model, on this object or below
  Ref<Model> model();
  // Returns the length of a clip in seconds; 0 if the model has no such clip.
  double clipLength(std::string_view clip);

  // ---- For LayerPlayer and the content check
  AnimationParameters& parameters();
  // Sets Model::playing to the clips that play now, which decide the model's pose.
  void passClipsToModel();
  void checkContent();
  float defaultBlendSeconds() const { return m_graph->blend; }

 private:
  // Loads the graph if necessary. Returns whether the animator has a graph.
  bool loadGraph();
  LayerPlayer* layer(int number);
  void created() override { runsOn = gameOrRealTime(object(), runsOn); }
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
  if (!loadGraph()) return found;
  for (auto& layer : m_layers) {
    for (auto& [state, behaviour] : layer.behaviours) {
      if (auto* one = dynamic_cast<T*>(behaviour.get())) found.push_back(one);
    }
  }
  return found;
}
