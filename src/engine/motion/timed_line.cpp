#include "engine/motion/timed_line.h"

#include <stdexcept>

#include "engine/content/did_you_mean.h"
#include "engine/content/object_path.h"
#include "engine/motion/animator.h"
#include "engine/system/log.h"

Cues& cueEvents() {
  static Cues cues;
  return cues;
}

SceneObject* findActor(std::string_view path, SceneObject& from, const ActorBindings& standIns) {
  const auto first = path.substr(0, path.find('/'));
  const auto standIn = standIns.find(first);
  SceneObject* actor = &from;
  if (standIn != standIns.end()) {
    actor = standIn->second.get();
    path.remove_prefix(std::min(path.size(), first.size() + 1));
  }
  return actor && !path.empty() ? findByPath(*actor, path) : actor;
}

SceneObject& actorFor(std::string_view path, SceneObject& from, const ActorBindings& standIns) {
  if (SceneObject* actor = findActor(path, from, standIns)) return *actor;
  throw std::runtime_error("there is no object '" + std::string(path) + "' below " + from.name +
                           didYouMean(path, namesBelow(from)));
}

void checkActors(const TimedLine& line, SceneObject& from) {
  try {
    actorFor(line.who, from, {});
    actorFor(line.camera, from, {});
  } catch (const std::runtime_error& error) {
    throw std::runtime_error(line.place + ": " + error.what());
  }
}

namespace {
std::pair<std::string, std::string> nameAndRest(const std::string& text) {
  const size_t comma = std::min(text.find(','), text.size());
  return {text.substr(0, comma), text.substr(std::min(comma + 1, text.size()))};
}

void dispatchCue(const Event<const Cue&>& listeners, const std::string& text, SceneObject& object) {
  if (text.empty()) return;
  auto [name, parameter] = nameAndRest(text);
  listeners({std::move(name), std::move(parameter), object});
}
}  // namespace

void playCues(const TimedLine& line, SceneObject& from, const ActorBindings& standIns,
              const LineEvent& timedLineEvents) {
  try {
    SceneObject& actor = actorFor(line.who, from, standIns);
    if (!line.trigger.empty()) {
      if (auto animator = actor.findWithin<Animator>()) animator->setTrigger(line.trigger);
    }
    if (!line.camera.empty()) cueEvents().camera({line.camera, "", actorFor(line.camera, from, standIns)});
    dispatchCue(cueEvents().effect, line.effect, actor);
    dispatchCue(cueEvents().sound, line.sound, actor);
    if (line.call) callNearest(actor, line.call.name, line.call.argument);
  } catch (const std::runtime_error& error) {
    logError(line.place + ": " + error.what());
  }
  if (!line.event.empty()) {
    const auto [name, text] = nameAndRest(line.event);
    timedLineEvents(name, text);
  }
}
