#pragma once
#include <vector>

#include "engine/motion/animation_graph.h"
#include "engine/motion/moving_values.h"
#include "engine/motion/runs_on.h"

class Animator;

// A line of a cutscene. Beside its cues it can hold parameters of an animation graph for a while:
//   0.5  who=Monster trigger=ROAR parameters=CharacterAnimationState=3 until=1.2
struct CutsceneLine : TimedLine {
  std::vector<ParameterValue> parameters;
  double until = 0;  // then they are as before; 0: until the cutscene ends
  FIELDS_OF(TimedLine, parameters, until)
};

// A cutscene: timed lines that play once, on this object and all below it.
//   :Timeline length=1.7
//     0.25  who=Monster trigger=ASCENT_START effect=Spawn_Dust
//     1.5   event=MonsterLeft
class Timeline : public Component {
 public:
  float length = 0;                  // seconds; 0: up to the last line
  RunsOn runsOn = RunsOn::GameTime;  // meanwhile whoever plays keeps the same time
  bool begins = false;               // as soon as its object is there
  std::vector<CutsceneLine> timed;
  LINES(timed)
  FIELDS(length, runsOn, begins, timed)

  // Who plays: takes the place of the object that lines call by that name. Counts from the next start.
  void bind(const std::string& name, Ref<SceneObject>);
  // The same for those who have sounds, in the order of the lines. If there are too few, the rest stay as
  // they are.
  void SetAudioSourceForTrack(const std::vector<Ref<SceneObject>>&);

  void play();  // from the start, or on from where it was paused; nothing while its object is inactive
  void pause();
  void stop();            // what lines hold for a while is put back
  void showFirstFrame();  // without playing
  // Values are there at once. What lies between is still called, triggered and told once, but not heard or
  // seen.
  void setTime(double);
  double time() const { return m_time; }
  bool isPlaying() const { return m_state == Playing; }

  LineEvent news;  // of lines with `event=`, once per start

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
  void prepare();
  bool giveAllUntil(double time);
  void give(size_t line);
  void keepTime();
  void hold(const CutsceneLine&);
  void letGo(double time);

  enum { Stopped, Paused, Playing } m_state = Stopped;
  double m_time = 0;
  double m_skippedTo = 0;  // lines before this were jumped over
  int64_t m_frame = -1;    // in which it was started: its time counts from the next one on
  int m_starts = 0;
  std::vector<bool> m_given;  // for each line, in this start
  std::vector<Held> m_held;
  std::vector<std::pair<Ref<Animator>, RunsOn>> m_clocks;  // that its actors had before
  ActorBindings m_standIns;
  MovingValues m_values;
  COMPONENT(Timeline)
};
