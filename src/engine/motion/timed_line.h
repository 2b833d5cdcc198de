#pragma once
#include <map>
#include <string>

#include "engine/content/call.h"
#include "engine/motion/easing.h"

// One line of an animation state or a cutscene: what happens at its time. A cue happens once. Every other
// pair is a value in the scene that arrives there at this time, from where the line before left it.
//   0.6  Floors.x=-210 Floor0.alpha=0 ease=OUT_CUBIC sound=SfxUi_Swish
struct TimedLine {
  double time = 0;
  Easing::Function ease{};
  FreeText who;      // whom the cues are for; else the object itself
  FreeText trigger;  // for the animation graph there
  FreeText camera;   // an object with a VirtualCamera: it goes live
  Name<"effect"> effect;
  SoundName sound;
  Call call;                            // a method of the nearest component, there or above: ShowMonster,1
  FreeText event;                       // news for the code that plays this: StartFog,0.6
  std::map<FreeText, FreeText> values;  // Floors.x: -210
  std::string place;                    // where it is written

  void setSource(std::string fileAndLine) { place = std::move(fileAndLine); }
  bool other(std::string_view name, std::string_view value) { return values.emplace(name, value).second; }
  WORDS(time)
  FIELDS(time, ease, who, trigger, camera, effect, sound, call, event, values)
};

// What lines ask of those who have sounds, effects and cameras.
struct Cue {
  std::string name, parameter;
  Ref<SceneObject> object;  // where; for a camera, which
};
struct Cues {
  Event<const Cue&> sound, effect, camera;
};
Cues& cues();

// The name and the text that a line with `event=` sends.
using LineEvent = Event<const std::string&, const std::string&>;

// Objects that stand in for those that lines name: a cutscene's Monster is whoever fights now.
using ActorBindings = std::map<std::string, Ref<SceneObject>, std::less<>>;
// The object that a path names; none if there is none, or throws.
SceneObject* findActor(std::string_view path, SceneObject& from, const ActorBindings&);
SceneObject& actorFor(std::string_view path, SceneObject& from, const ActorBindings&);

void checkActors(const TimedLine&, SceneObject& from);  // throws, too, and names the line

// Does what a line asks for beside moving values. Who is missing is left out, and logged.
void giveCues(const TimedLine&, SceneObject& from, const ActorBindings&, const LineEvent& news);
