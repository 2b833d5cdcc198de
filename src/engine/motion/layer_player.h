#pragma once
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/motion/animation_graph.h"
#include "engine/motion/model.h"
#include "engine/motion/moving_values.h"

class Animator;

// Plays one layer of an animation graph: one state after the other.
class LayerPlayer {
 public:
  LayerPlayer(Animator&, const AnimationLayer&, int number);

  const AnimationLayer& layer() const { return m_layer; }
  // Returns the current state. Null before the first one, and after `next=exit` until the layer restarts.
  const AnimationState* state() const { return m_state; }
  double length() const { return m_length; }  // length of the current state, in seconds at speed 1
  double progress() const;
  bool isBlending() const;
  // Returns the share of the current clip in the pose, 0 to 1; below 1 while other clips fade out.
  float clipWeight() const;
  void addClips(std::vector<PlayingClip>&) const;

  void beginStartState();  // listeners are called in the next step()
  void play(const AnimationState&, double progress);
  void blendTo(const AnimationState&, double from);
  void step(double seconds);
  void playSameStateAs(const LayerPlayer&);

  std::vector<std::pair<const AnimationState*, std::unique_ptr<StateBehaviour>>> behaviours;

 private:
  void begin(const AnimationState&, double progress);
  void exitGraphAndRestart();
  void advance(double seconds);
  // These functions return false if a callback has begun another state or switched the object off.
  bool changeState(const AnimationState&, double progress = 0);
  bool callLeftListeners();
  bool callEnteredListeners();
  bool advanceTo(double time);
  bool playDueCues();
  bool playCues(double from, double to);

  bool isStillCurrent(int turn) const;

  const AnimationState* takeTriggeredState();
  const AnimationState* findStateToBegin();
  const AnimationState* findEarlySuccessor() const;
  const AnimationState* findSuccessor() const;
  const AnimationState& startState() const;
  bool canBeFollowedBy(const AnimationState&) const;
  const AnimationState& chooseVariant(const AnimationState&);

  const ModelFile::Clip* clipOf(const AnimationState&) const;
  double lengthOf(const AnimationState&) const;
  double pace() const;
  MovingValues& values();

  Animator& m_animator;
  const AnimationLayer& m_layer;
  const int m_number;

  const AnimationState* m_state = nullptr;
  double m_time = 0;    // position in the current state, in seconds at speed 1; can exceed m_length
  double m_length = 0;  // length of the current state, in seconds at speed 1
  double m_round = 0;   // value of m_time when the state's current loop began
  // The animation state's sounds and effects up to this second of its current loop have been played or
  // skipped. -1: none yet.
  double m_seen = -1;
  int64_t m_frame = -1;  // the frame in which the current state began
  int m_turn = 0;        // changes whenever a state begins; shows whether a callback has begun another one
  // changeCount() of the animation's parameters at the last search for a triggered state. While the count
  // stays the same, the search is skipped. -1: search in any case.
  int m_lastTriggerSearch = -1;
  // The values of m_turn and changeCount() at the last search for a matching state. While both stay the same,
  // the search is skipped.
  std::pair<int, int> m_lastStateSearch{-1, -1};
  bool m_isQuiet = false;  // true: the listeners have not been told yet that the current state has begun
  // Whether a trigger or switch has started the current state, which then goes on even if its `when` no
  // longer holds.
  bool m_wasTriggered = false;

  // A former state whose clip is still fading out. If states change quickly, there are several.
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
