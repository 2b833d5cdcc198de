#pragma once
#include <map>
#include <string>

#include "engine/content/call.h"
#include "engine/motion/easing.h"

// One line of an animation state or cutscene, such as `0.6 sound=SfxUi_Swish`.
struct TimedLine {
  double time = 0;
  Easing::Function ease{};
  // Path of the object that gets `trigger`, `effect`, `sound` and `call`.
  FreeText who;
  FreeText trigger;  // a trigger that is set in the animation graph of `who`
  FreeText camera;   // path of the object whose VirtualCamera becomes the active one
  Name<"effect"> effect;
  SoundName sound;
  // The function to call on `who` or an object above it, as in `ShowMonster,1`.
  Call call;
  // The event that this line raises, with its argument, as in `StartFog,0.6`.
  FreeText event;
  std::map<FreeText, FreeText> values;  // values that are reached at `time`, such as Floors.x: -210
  std::string place;                    // file and line, for error messages

  void setSource(std::string fileAndLine) { place = std::move(fileAndLine); }
  bool other(std::string_view name, std::string_view value) { return values.emplace(name, value).second; }
  WORDS(time)
  FIELDS(time, ease, who, trigger, camera, effect, sound, call, event, values)
};

// A request to play a sound or effect, or to switch to a camera.
struct Cue {
  std::string name, parameter;
  Ref<SceneObject> object;  // where the sound or effect is played, or the camera to switch to
};
// Events with which animations ask for a sound, an effect or another camera.
struct Cues {
  Event<const Cue&> sound, effect, camera;
};
Cues& cues();

// For `event=StartFog,0.6`, the arguments are "StartFog" and "0.6".
using LineEvent = Event<const std::string&, const std::string&>;

// The objects that names such as "Monster" in a cutscene stand for.
using ActorBindings = std::map<std::string, Ref<SceneObject>, std::less<>>;
// Returns the object that a path names; null if there is none.
SceneObject* findActor(std::string_view path, SceneObject& from, const ActorBindings&);
// Like findActor(), but throws if there is no such object.
SceneObject& actorFor(std::string_view path, SceneObject& from, const ActorBindings&);

// Throws if the object in `who` or `camera` is missing. The error names the line.
void checkActors(const TimedLine&, SceneObject& from);

// Plays a line's sound, effect, trigger, call, camera and event.
void playCues(const TimedLine&, SceneObject& from, const ActorBindings&, const LineEvent& timedLineEvents);
