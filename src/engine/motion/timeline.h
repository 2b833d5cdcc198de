#pragma once
#include <vector>

#include "engine/motion/animation_graph.h"
#include "engine/motion/moving_values.h"
#include "engine/motion/runs_on.h"

class Animator;

// A line of a cutscene: a TimedLine that can also set parameters of an animation graph for some time, here
// until second 1.2:
//   0.5  who=Monster trigger=ROAR parameters=CharacterAnimationState=3 until=1.2
struct CutsceneLine : TimedLine {
  std::vector<ParameterValue> parameters;
  // Second of the cutscene at which `parameters` get their old values back. 0: when the cutscene ends.
  double until = 0;
  FIELDS_OF(TimedLine, parameters, until)
};

// Plays a cutscene once. Each of its lines begins with a time in seconds:
//   :Timeline length=1.7
//     0.25  who=Monster trigger=ASCENT_START effect=Spawn_Dust
//     1.5   event=MonsterLeft
class Timeline : public Component {
 public:
  float length = 0;  // duration in seconds; 0: the time of the last item in `timed`
  // The clock that drives the cutscene and its actors' animations.
  RunsOn runsOn = RunsOn::GameTime;
  bool begins = false;  // true: the cutscene plays when its object appears for the first time
  std::vector<CutsceneLine> timed;
  LINES(timed)
  FIELDS(length, runsOn, begins, timed)

  // Sets which object the cutscene's lines mean by a name, as in `who=Monster`. Call bindActor() before
  // play().
  void bindActor(const std::string& name, Ref<SceneObject>);
  // Replaces the actors that play sounds by these objects, in order. Call it before play(). Only tests use it
  // so far.
  void SetAudioSourceForTrack(const std::vector<Ref<SceneObject>>&);

  // Starts the cutscene, or goes on where it was paused. Does nothing while its object is inactive.
  void play();
  void pause();
  // Stops the cutscene. The actors' animators get back the parameters and clocks that they had before it.
  void stop();
  // Stops the cutscene, and shows how it looks at second 0.
  void showFirstFrame();
  // Jumps to a time in seconds, without the sounds and effects that come before it. Call setTime() only after
  // play().
  void setTime(double);
  double time() const { return m_time; }
  bool isPlaying() const { return m_state == Playing; }

  // Raised for each line with `event=`, once each time the cutscene plays.
  LineEvent timedLineEvents;

  void checkContent();

 private:
  struct Held {
    const CutsceneLine* line;
    Ref<Animator> animator;
    std::vector<double> before;
  };
  void created() override;
  void firstFrame() override {
    if (begins) play();
  }
  void disabled() override { stop(); }
  void animate() override;
  void rewind();
  bool playAllLinesUntil(double time);
  void playTimedLine(size_t index);
  void shareClockWithActors();
  void holdParameters(const CutsceneLine&);
  void undoEndedParameterChanges(double time);

  enum { Stopped, Paused, Playing } m_state = Stopped;
  double m_time = 0;
  // The time, in seconds, to which setTime() has jumped. Sounds and effects from before that time are not
  // played any more.
  double m_skippedTo = 0;
  int64_t m_frame = -1;  // the frame in which the cutscene was started; time counts from the next frame on
  int m_starts = 0;
  std::vector<bool> m_given;  // whether each line of the cutscene has been played since the cutscene's start
  std::vector<Held> m_held;
  // Actors' animators whose clock the cutscene has changed, each with its old clock. stop() restores the old
  // clocks.
  std::vector<std::pair<Ref<Animator>, RunsOn>> m_clocks;
  ActorBindings m_standIns;
  MovingValues m_values;
  COMPONENT(Timeline)
};
