#pragma once
#include <map>
#include <string>

#include "engine/content/call.h"
#include "engine/motion/easing.h"

// One line of an animation state or of a cutscene. Here are two:
//   0.2  Floors.x=0
//   0.6  Floors.x=-210 sound=SfxUi_Swish
// From second 0.2 to second 0.6, the object Floors moves from 0 to -210. Then the sound starts.
struct TimedLine {
  double time = 0;
  Easing::Function ease{};
  // Path of the object for `trigger`, `effect`, `sound` and `call`. Empty: the object that plays the line.
  FreeText who;
  FreeText trigger;  // a trigger that is set in the animation graph of `who`
  FreeText camera;   // path of the object whose VirtualCamera becomes the active one
  Name<"effect"> effect;
  SoundName sound;
  // The function to call, as in `call=ShowMonster,1`: searched for on `who`, then on the objects above.
  Call call;
  // An event that this line raises, with an argument after the comma: `event=StartFog,0.6`. See LineEvent.
  FreeText event;
  std::map<FreeText, FreeText> values;  // name and new value of what the line changes, such as Floors.x: -210
  std::string place;                    // file and line, for error messages

  void setSource(std::string fileAndLine) { place = std::move(fileAndLine); }
  bool addExtraValue(std::string_view name, std::string_view value) {
    return values.emplace(name, value).second;
  }
  WORDS(time)
  FIELDS(time, ease, who, trigger, camera, effect, sound, call, event, values)
};

// A request to play a sound or effect, or to switch to a camera.
struct Cue {
  std::string name, parameter;
  Ref<SceneObject> object;  // where the sound or effect is played, or the camera to switch to
};
// Events that ask for a sound, an effect or another camera, for example in a cutscene.
struct Cues {
  Event<const Cue&> sound, effect, camera;
};
Cues& cueEvents();

// Raised for a timed line with `event=`. For `event=StartFog,0.6`, the arguments are StartFog and 0.6.
using LineEvent = Event<const std::string&, const std::string&>;

// Maps names in a cutscene's lines, such as "Monster", to the objects that Timeline::bindActor() has set for
// them.
using ActorBindings = std::map<std::string, Ref<SceneObject>, std::less<>>;
// Return the object that a path names. If there is none, findActor() returns null, and actorFor() throws.
SceneObject* findActor(std::string_view path, SceneObject& from, const ActorBindings&);
SceneObject& actorFor(std::string_view path, SceneObject& from, const ActorBindings&);

// Throws if the object in `who` or `camera` is missing. The error names the line.
void checkActors(const TimedLine&, SceneObject& from);

// Carries out everything in a timed line that happens once, such as a sound or a call. Logs an error if an
// object is missing.
void playCues(const TimedLine&, SceneObject& from, const ActorBindings&, const LineEvent& timedLineEvents);
