#pragma once
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/motion/animation_graph.h"
#include "engine/motion/model.h"
#include "engine/motion/moving_values.h"

class Animator;

// One layer of an animation graph at play. Listeners, cues and behaviours may do anything meanwhile, also
// begin another state: then what remained to be done for the one before is dropped.
class LayerPlayer {
 public:
  LayerPlayer(Animator&, const AnimationLayer&, int number);

  const AnimationLayer& layer() const { return m_layer; }
  const AnimationState* state() const { return m_state; }  // none once the graph was left
  double length() const { return m_length; }               // seconds, at speed 1
  double progress() const;
  bool blends() const;
  float weight() const;  // of its clip over those before
  void addClips(std::vector<PlayingClip>&) const;

  void restart();  // quietly: listeners hear of it in the next step
  void play(const AnimationState&, double progress);
  void blendTo(const AnimationState& state) { change(state); }
  void step(double seconds);
  void follow(const LayerPlayer&);

  std::vector<std::pair<const AnimationState*, std::unique_ptr<StateBehaviour>>> behaviours;

 private:
  void begin(const AnimationState&, double progress);
  bool change(const AnimationState&, double progress = 0);
  bool leave();
  bool announce();
  void exit();
  void advance(double seconds);
  bool reach(double time);
  bool seeLines();
  bool giveCues(double from, double to);
  bool still(int turn) const;

  const AnimationState* called();
  const AnimationState* standing();
  const AnimationState* makesWayFor() const;
  const AnimationState* next() const;
  const AnimationState& first() const;
  bool allows(const AnimationState&) const;
  const AnimationState& picked(const AnimationState&);

  const ModelFile::Clip* clipOf(const AnimationState&) const;
  double lengthOf(const AnimationState&) const;
  double pace() const;
  MovingValues& values();

  Animator& m_animator;
  const AnimationLayer& m_layer;
  const int m_number;

  const AnimationState* m_state = nullptr;
  double m_time = 0, m_length = 0;      // seconds in the state's own time; time goes on past the length
  double m_round = 0;                   // when the current round of a loop began
  double m_seen = -1;                   // up to where in this round its lines were seen
  int64_t m_frame = -1;                 // in which the state began: its time counts from the next one on
  int m_turn = 0;                       // grows with every state that begins
  int m_heard = -1;                     // the changes of parameters that called() has seen
  std::pair<int, int> m_stood{-1, -1};  // the turn and the changes that standing() has seen
  bool m_isQuiet = false;               // nobody has heard yet that the state began
  bool m_wasCalled = false;             // by a trigger or switch: numbers do not cut it short

  // Whose clips are still seen below the one that comes: several, if each was cut short while it came.
  struct Before {
    const AnimationState* state;
    double time;
    float weight;
  };
  std::vector<Before> m_before;
  double m_blended = 0, m_blend = 0;

  std::map<const AnimationState*, MovingValues> m_values;
  std::map<const AnimationState*, size_t> m_picks;
};
