#include "engine/motion/moving_values.h"

#include <algorithm>
#include <stdexcept>

void MovingValues::add(const TimedLine& line, SceneObject& from, const ActorBindings& standIns) {
  for (auto& [path, text] : line.values) {
    try {
      Track& track = trackOf(path, from, standIns);
      track.keys.push_back({line.time, line.ease, track.property.parse(text)});
    } catch (const std::runtime_error& error) {
      throw std::runtime_error(line.place + ": " + error.what());
    }
  }
}

// Returns the track of a value, or adds one. `Floors.x` is the x of the object Floors, and `x` is the x of
// `from`.
MovingValues::Track& MovingValues::trackOf(const std::string& path, SceneObject& from,
                                           const ActorBindings& standIns) {
  const auto known = std::ranges::find(m_tracks, path, &Track::path);
  if (known != m_tracks.end()) return *known;
  const size_t dot = path.rfind('.');
  const std::string_view actor = dot == path.npos ? "" : std::string_view(path).substr(0, dot);
  m_tracks.push_back({path, Property(actorFor(actor, from, standIns), path.substr(dot + 1))});
  return m_tracks.back();
}

void MovingValues::show(const Track& track, double time) {
  const auto next = std::ranges::upper_bound(track.keys, time + 1e-9, {}, &Key::time);
  const bool first = next == track.keys.begin();
  if (next == track.keys.end() || !track.property.canBlend()) {
    if (!first) track.property.write(std::prev(next)->value);
    return;
  }
  const double since = first ? 0 : std::prev(next)->time;
  const auto share = static_cast<float>((time - since) / (next->time - since));
  const auto& from = first ? track.start : std::prev(next)->value;
  track.property.write(track.property.blend(from, next->value, Easing::Apply(share, next->ease)));
}

void MovingValues::jumpToTime(double to) {
  for (Track& track : m_tracks) {
    track.start = track.property.read();
    show(track, to);
  }
}

void MovingValues::move(double from, double to) {
  for (const Track& track : m_tracks) {
    const auto passes = [&](const Key& key) { return key.time > from + 1e-9 && key.time <= to + 1e-9; };
    const bool moves = track.property.canBlend() && track.keys.back().time > from + 1e-9;
    if (moves || std::ranges::any_of(track.keys, passes)) show(track, to);
  }
}
