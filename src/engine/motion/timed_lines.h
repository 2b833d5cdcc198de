#pragma once
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/content/call.h"
#include "engine/motion/easing.h"
#include "engine/motion/property.h"

// A parameter of an animation graph and the value it has or shall have: `Attack`, `AttackIndex=1`,
// `MultiSkill=no`.
struct ParameterValue {
  std::string name;
  double value = 1;

  static constexpr std::string_view form = "a parameter, or parameter=number";
  bool parse(std::string_view);
  std::string print() const;
};

// One line of an animation state or a cutscene: what happens at its time. A cue happens once; every other
// pair is a value in the scene that arrives there at this time, from where the line before left it.
//   0.6  Floors.x=-210 Floor0.alpha=0 ease=OUT_CUBIC sound=SfxUi_Swish
struct TimedLine {
  double time = 0;
  Easing::Function ease{};
  Name<"object"> who;       // whom the cues are for; else the object itself
  Name<"trigger"> trigger;  // of its animation graph
  std::vector<ParameterValue>
      parameters;  // of its animation graph, until the time `until`, then as they were before
  double until = 0;
  Name<"camera"> camera;
  Name<"effect"> effect;
  SoundName sound;
  Call call;            // a method of the nearest component, there or above: ShowMonster,1
  Name<"event"> event;  // news for the code that plays this: StartFog,0.6
  std::vector<std::pair<std::string, std::string>> values;  // Floors.x, -210
  std::string place;                                        // where it is written

  void writtenAt(std::string fileAndLine) { place = std::move(fileAndLine); }

  bool other(std::string_view name, std::string_view value) {
    values.emplace_back(name, value);
    return true;
  }
  WORDS(time)
  FIELDS(time, ease, who, trigger, parameters, until, camera, effect, sound, call, event)
};

// A sound, effect or camera that a line asks for: who has them listens.
struct Cue {
  std::string name, parameter;
  Ref<SceneObject> object;
};
struct Cues {
  Event<const Cue&> sound, effect, camera;
};
Cues& cues();

// The name and the text that an `event=` line sends.
using LineEvent = Event<const std::string&, const std::string&>;

// Objects that stand in for those that lines name: a cutscene's Monster is whoever fights now.
using StandIns = std::map<std::string, Ref<SceneObject>, std::less<>>;
SceneObject* findActor(SceneObject& from, std::string_view path, const StandIns&);

// The values that lines move, at play on the objects they name.
class MovingValues {
 public:
  // Throws an error that names the line if an object or value is missing or does not fit.
  MovingValues(const std::vector<TimedLine>&, SceneObject&, const StandIns& = {});

  void jump(double to);               // all values as they are at that time
  void move(double from, double to);  // what moves or changes between the two; the rest is left alone

 private:
  struct Key {
    double time;
    Easing::Function ease;
    Property::Value value;
  };
  struct Track {
    Property property;
    std::vector<Key> keys;
    Property::Value start = {};  // what it was when the lines began
  };
  void show(const Track&, double time);
  std::vector<Track> m_tracks;
};

// Does what a line asks for besides moving values. Its `event` goes to `news`.
void giveCues(const TimedLine&, SceneObject&, const StandIns&, const LineEvent& news);
