#include "engine/motion/timed_lines.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "engine/content/guess.h"
#include "engine/content/object_path.h"
#include "engine/motion/animator.h"

bool ParameterValue::parse(std::string_view text) {
  const size_t equals = std::min(text.find('='), text.size());
  name = text.substr(0, equals);
  if (name.empty()) return false;
  if (equals == text.size()) return true;
  text.remove_prefix(equals + 1);
  if (text == "yes" || text == "no") {
    value = text == "yes";
    return true;
  }
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return error == std::errc() && end == text.data() + text.size();
}

std::string ParameterValue::print() const {
  char digits[32];
  return name + "=" + std::string(digits, std::to_chars(digits, std::end(digits), value).ptr);
}

Cues& cues() {
  static Cues cues;
  return cues;
}

SceneObject* findActor(SceneObject& from, std::string_view path, const StandIns& standIns) {
  const auto first = path.substr(0, path.find('/'));
  const auto found = standIns.find(first);
  if (found == standIns.end()) return findByPath(from, path);
  SceneObject* actor = found->second.get();
  const auto rest = path.substr(std::min(path.size(), first.size() + 1));
  return actor && !rest.empty() ? findByPath(*actor, rest) : actor;
}

namespace {
SceneObject& actorOf(SceneObject& from, std::string_view path, const StandIns& standIns) {
  if (SceneObject* actor = findActor(from, path, standIns)) return *actor;
  throw std::runtime_error("there is no object '" + std::string(path) + "' below " + from.name +
                           guess(path, namesBelow(from)));
}
}  // namespace

MovingValues::MovingValues(const std::vector<TimedLine>& lines, SceneObject& from, const StandIns& standIns) {
  std::map<std::string_view, size_t> places;
  for (const TimedLine& line : lines) {
    for (auto& [path, text] : line.values) {
      const auto [place, isNew] = places.try_emplace(path, m_tracks.size());
      const size_t dot = path.rfind('.');
      try {
        if (isNew) {
          SceneObject& actor = dot == path.npos ? from : actorOf(from, path.substr(0, dot), standIns);
          m_tracks.push_back({Property(actor, path.substr(dot + 1)), {}});
        }
        Track& track = m_tracks[place->second];
        track.keys.push_back({line.time, line.ease, track.property.parse(text)});
      } catch (const std::runtime_error& error) {
        throw std::runtime_error(line.place + ": " + error.what());
      }
    }
  }
  for (Track& track : m_tracks) std::ranges::stable_sort(track.keys, {}, &Key::time);
}

void MovingValues::show(const Track& track, double time) {
  const auto next = std::ranges::upper_bound(track.keys, time + 1e-9, {}, &Key::time);
  const bool first = next == track.keys.begin();
  if (next == track.keys.end() || !track.property.blends()) {
    if (!first) track.property.write(std::prev(next)->value);
    return;
  }
  const double since = first ? 0 : std::prev(next)->time;
  const auto share = static_cast<float>((time - since) / (next->time - since));
  const auto& from = first ? track.start : std::prev(next)->value;
  track.property.write(track.property.blend(from, next->value, Easing::Apply(share, next->ease)));
}

void MovingValues::jump(double to) {
  for (Track& track : m_tracks) {
    track.start = track.property.read();
    show(track, to);
  }
}

void MovingValues::move(double from, double to) {
  for (const Track& track : m_tracks) {
    const auto passes = [&](const Key& key) { return key.time > from + 1e-9 && key.time <= to + 1e-9; };
    const bool moves = track.property.blends() && track.keys.back().time > from + 1e-9;
    if (moves || std::ranges::any_of(track.keys, passes)) show(track, to);
  }
}

namespace {
std::pair<std::string, std::string> nameAndRest(const std::string& text) {
  const size_t comma = std::min(text.find(','), text.size());
  return {text.substr(0, comma), text.substr(std::min(comma + 1, text.size()))};
}

void tell(const Event<const Cue&>& listeners, const std::string& text, SceneObject* object) {
  if (text.empty()) return;
  auto [name, parameter] = nameAndRest(text);
  listeners({std::move(name), std::move(parameter), object});
}
}  // namespace

void giveCues(const TimedLine& line, SceneObject& from, const StandIns& standIns, const LineEvent& news) {
  SceneObject* actor = line.who.empty() ? &from : findActor(from, line.who, standIns);
  if (actor && !line.trigger.empty()) {
    if (auto animator = actor->findBelow<Animator>()) animator->setTrigger(line.trigger);
  }
  tell(cues().camera, line.camera, actor);
  tell(cues().effect, line.effect, actor);
  tell(cues().sound, line.sound, actor);
  if (actor && line.call) callNearest(*actor, line.call.name, line.call.argument);
  if (!line.event.empty()) {
    const auto [name, text] = nameAndRest(line.event);
    news(name, text);
  }
}
