#include "engine/motion/timeline.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/motion/animator.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"

DEFINE_COMPONENT(Timeline)

namespace {
constexpr double roundingError = 1e-6;
}

void Timeline::created() {
  std::ranges::stable_sort(timed, {}, &CutsceneLine::time);
  if (length == 0 && !timed.empty()) length = static_cast<float>(timed.back().time);
}

void Timeline::bindActor(const std::string& name, Ref<SceneObject> actor) { m_standIns[name] = actor; }

void Timeline::SetAudioSourceForTrack(const std::vector<Ref<SceneObject>>& sources) {
  std::vector<std::string> names;
  for (auto& line : timed) {
    if (!line.sound.empty() && !line.who.empty() && !std::ranges::count(names, line.who))
      names.push_back(line.who);
  }
  for (size_t i = 0; i < std::min(names.size(), sources.size()); ++i) bindActor(names[i], sources[i]);
}

// Stops the cutscene, and prepares it to play from its start with the current actors.
void Timeline::rewind() {
  stop();
  m_time = m_skippedTo = 0;
  m_given.assign(timed.size(), false);
  try {
    m_values = MovingValues(timed, object(), m_standIns);
  } catch (const std::runtime_error& error) {
    logError(error.what());
    m_values = {};
  }
  m_values.jumpToTime(0);
}

void Timeline::play() {
  if (!object().active()) return;
  const bool begins = m_state == Stopped;
  if (begins) rewind();
  m_state = Playing;
  if (!begins) return;
  shareClockWithActors();
  ++m_starts;
  m_frame = clock().frame;
  // Play the lines of second 0 at once: otherwise one frame could still show the actors as they were before.
  playAllLinesUntil(0);
}

void Timeline::shareClockWithActors() {
  for (auto& line : timed) {
    SceneObject* actor = line.who.empty() ? nullptr : findActor(line.who, object(), m_standIns);
    const auto animator = actor ? actor->findWithin<Animator>() : nullptr;
    if (!animator || animator->runsOn == runsOn) continue;
    m_clocks.emplace_back(animator, std::exchange(animator->runsOn, runsOn));
  }
}

void Timeline::pause() {
  if (m_state == Playing) m_state = Paused;
}

void Timeline::stop() {
  m_state = Stopped;
  undoEndedParameterChanges(std::numeric_limits<double>::infinity());
  for (auto& [animator, before] : std::exchange(m_clocks, {})) {
    if (animator) animator->runsOn = before;
  }
}

void Timeline::showFirstFrame() {
  rewind();
  for (auto& line : timed) {
    if (line.time > 0) break;
    SceneObject* camera = line.camera.empty() ? nullptr : findActor(line.camera, object(), m_standIns);
    if (camera) cueEvents().camera({line.camera, "", *camera});
  }
}

void Timeline::setTime(double time) {
  if (m_given.size() != timed.size()) rewind();
  m_time = m_skippedTo = time;
  m_values.jumpToTime(time);
}

void Timeline::animate() {
  if (m_state != Playing) return;
  const double before = m_time;
  if (m_frame != clock().frame) m_time += deltaOf(clock(), runsOn);
  const bool ends = m_time >= length - roundingError;
  if (ends) m_time = length;
  m_values.move(before, m_time);
  undoEndedParameterChanges(m_time);
  if (playAllLinesUntil(m_time) && ends) stop();
}

// Plays all lines up to `time` that have not been played yet. Returns false if one of them stops or restarts
// the cutscene.
bool Timeline::playAllLinesUntil(double time) {
  const int start = m_starts;
  for (size_t i = 0; i < timed.size() && timed[i].time <= time + roundingError; ++i) {
    if (!m_given[i]) playTimedLine(i);
    if (m_starts != start || m_state == Stopped) return false;
  }
  return true;
}

void Timeline::playTimedLine(size_t index) {
  m_given[index] = true;
  const CutsceneLine& line = timed[index];
  const bool passed = line.time < m_skippedTo - roundingError;
  if (!line.parameters.empty()) holdParameters(line);
  if (!passed) return playCues(line, object(), m_standIns, timedLineEvents);
  TimedLine quiet = line;
  quiet.sound = quiet.effect = {};
  playCues(quiet, object(), m_standIns, timedLineEvents);
}

void Timeline::holdParameters(const CutsceneLine& line) {
  if (line.until > 0 && line.until <= m_time + roundingError) return;
  // Log nothing here if the actor no longer exists: playCues() logs the error.
  SceneObject* actor = findActor(line.who, object(), m_standIns);
  Held held{&line, actor ? actor->findWithin<Animator>() : nullptr, {}};
  if (!held.animator) return;
  for (auto& parameter : line.parameters) {
    held.before.push_back(held.animator->get(parameter.name));
    held.animator->set(parameter.name, parameter.value);
  }
  m_held.push_back(std::move(held));
}

// Restores the parameters that the cutscene has changed, except those whose change still lasts at `time`.
void Timeline::undoEndedParameterChanges(double time) {
  // Undo the latest change first. If a parameter was changed twice, its oldest value must be set last.
  for (size_t i = m_held.size(); i-- > 0;) {
    auto& [line, animator, before] = m_held[i];
    const bool over = line->until > 0 ? line->until <= time + roundingError : std::isinf(time);
    if (!over && time >= line->time) continue;
    for (size_t p = 0; p < before.size() && animator; ++p) animator->set(line->parameters[p].name, before[p]);
    m_held.erase(m_held.begin() + static_cast<std::ptrdiff_t>(i));
  }
}

void Timeline::checkContent() {
  MovingValues(timed, object());
  for (auto& line : timed) checkActors(line, object());
}
