#include "engine/motion/layer_player.h"

#include <algorithm>
#include <cmath>
#include <random>
#include <utility>

#include "engine/fields/numbers.h"
#include "engine/motion/animator.h"
#include "engine/scene/scene.h"
#include "engine/system/log.h"

namespace {
constexpr size_t maxBefore = 8;  // how many clips can fade out at the same time
// Tolerance in seconds for comparing times, which are not exact: sums of frame times are rounded.
constexpr double tiny = 1e-6;

// Stands for the word `exit` in a state's `next`. This word is no state's name: it means that the animation
// graph ends.
const AnimationState graphExit{};

float timeIn(const ModelFile::Clip& clip, double time, bool loops) {
  const double length = clip.length;
  if (loops && length > 0) return static_cast<float>(std::fmod(time, length));
  return static_cast<float>(std::min(time, length));
}

double paceOf(const AnimationState& state, Animator& animator) {
  if (state.speed.empty()) return 1;
  double number = 0;
  return parseNumber(state.speed, number) ? number : animator.get(state.speed);
}

// Whether `state` continues the loop of `before` at the same point, so that feet do not jump.
bool canKeepLoopProgress(const AnimationState& before, const AnimationState& state) {
  return before.loop && state.loop && !state.speed.empty() && before.speed == state.speed;
}
}  // namespace

LayerPlayer::LayerPlayer(Animator& animator, const AnimationLayer& layer, int number)
    : m_animator(animator), m_layer(layer), m_number(number) {
  for (auto& state : layer.states) {
    for (auto& behaviour : state.behaviours) behaviours.emplace_back(&state, behaviour->copy());
  }
}

double LayerPlayer::progress() const { return m_length > 0 ? m_time / m_length : m_time > 0; }

bool LayerPlayer::isBlending() const { return m_blended < m_blend - tiny; }

float LayerPlayer::clipWeight() const { return isBlending() ? static_cast<float>(m_blended / m_blend) : 1; }

// Whether the state with the number `turn` still plays. Check this after each callback, which may have ended
// the state.
bool LayerPlayer::isStillCurrent(int turn) const { return m_turn == turn && m_animator.object().active(); }

// ---- Changing the animation state of the layer

void LayerPlayer::beginStartState() {
  m_state = nullptr;
  begin(chooseVariant(startState()), 0);
  m_isQuiet = true;
}

void LayerPlayer::play(const AnimationState& state, double progress) {
  changeState(state, progress);
  m_blend = 0;
}

void LayerPlayer::blendTo(const AnimationState& state, double from) {
  if (changeState(state) && from > 0) advanceTo(from);
}

void LayerPlayer::begin(const AnimationState& state, double progress) {
  const bool follows = m_state && clipOf(*m_state) && clipOf(state);
  if (!follows || !isBlending()) m_before.clear();
  if (follows && clipWeight() > 0) m_before.push_back({m_state, m_time, clipWeight()});
  if (m_before.size() > maxBefore) m_before.erase(m_before.begin());
  m_blend = follows ? state.blend.value_or(m_animator.defaultBlendSeconds()) : 0;
  m_blended = 0;

  m_state = &state;
  m_length = lengthOf(state);
  m_time = progress > 0 ? progress * m_length : state.from;
  m_round = state.loop ? std::floor(progress) * m_length : 0;
  m_seen = progress > 0 ? m_time - m_round : -1;
  m_frame = m_animator.clock().frame;
  m_wasTriggered = false;
  // Search for triggers again in the next step(), even if none is set until then: besides the trigger that
  // has started this state, a second one may be waiting.
  m_lastTriggerSearch = -1;
  ++m_turn;
  if (state.timed.empty()) return;
  // Move the bones first: objects that the state shows on them would otherwise appear in the wrong place.
  m_animator.passClipsToModel();
  values().jumpToTime(m_time - m_round);
}

// Begins another state. Returns false if a callback has changed the state again or switched the object off.
bool LayerPlayer::changeState(const AnimationState& state, double progress) {
  if (!callLeftListeners()) return false;
  begin(chooseVariant(state), progress);
  return callEnteredListeners();
}

bool LayerPlayer::callLeftListeners() {
  const int turn = m_turn;
  if (!m_state || std::exchange(m_isQuiet, false)) return true;
  for (auto& [state, behaviour] : behaviours) {
    if (state == m_state) behaviour->left(m_animator, m_number);
    if (!isStillCurrent(turn)) return false;
  }
  m_animator.left({&m_animator, m_state->name, m_number});
  return isStillCurrent(turn);
}

bool LayerPlayer::callEnteredListeners() {
  const int turn = m_turn;
  m_isQuiet = false;
  for (auto& [state, behaviour] : behaviours) {
    if (state != m_state) continue;
    behaviour->entered(m_animator, m_number);
    if (isStillCurrent(turn)) behaviour->updated(m_animator, m_number);
    if (!isStillCurrent(turn)) return false;
  }
  m_animator.entered({&m_animator, m_state->name, m_number});
  return isStillCurrent(turn);
}

// Raises graphExited, then restarts the layer, unless a listener begins another state or deactivates the
// object.
void LayerPlayer::exitGraphAndRestart() {
  if (!callLeftListeners()) return;
  m_state = nullptr;
  const int turn = ++m_turn;
  m_animator.graphExited();
  if (!isStillCurrent(turn)) return;
  beginStartState();
  callEnteredListeners();
}

// ---- Playing the current state

void LayerPlayer::step(double seconds) {
  if (!m_state) beginStartState();
  if (m_isQuiet && !callEnteredListeners()) return;
  if (const auto* state = takeTriggeredState()) {
    if (!changeState(*state)) return;
    m_wasTriggered = true;
    if (!advanceTo(m_time)) return;
  } else if (m_frame == m_animator.clock().frame) {
    if (!playDueCues()) return;
  } else {
    advance(seconds);
  }
  if (const auto* state = findStateToBegin()) {
    if (changeState(*state, canKeepLoopProgress(*m_state, *state) ? std::fmod(progress(), 1) : 0))
      advanceTo(m_time);
  }
}

void LayerPlayer::advance(double seconds) {
  m_blended += seconds;
  for (auto& before : m_before) before.time += seconds * paceOf(*before.state, m_animator);
  // At most 16 states in one step: states of length 0 that follow one another in a circle would never end.
  for (int states = 0; states < 16; ++states) {
    const double speed = pace(), to = m_time + seconds * speed;
    const auto* state = to >= m_length - tiny ? findSuccessor() : nullptr;
    if (!state) {
      advanceTo(to);
      return;
    }
    const double missing = std::max(m_length - m_time, 0.0);
    seconds = speed > 0 ? std::max(seconds - missing / speed, 0.0) : 0;
    if (!advanceTo(m_time + missing)) return;
    if (state == &graphExit) return exitGraphAndRestart();
    if (!changeState(*state)) return;
  }
}

bool LayerPlayer::advanceTo(double time) {
  const int turn = m_turn;
  m_time = time;
  if (!playDueCues()) return false;
  for (auto& [state, behaviour] : behaviours) {
    if (state == m_state) behaviour->updated(m_animator, m_number);
    if (!isStillCurrent(turn)) return false;
  }
  return true;
}

bool LayerPlayer::playDueCues() {
  if (m_state->timed.empty()) return true;
  const bool loops = m_state->loop && m_length > 0 && m_state->next.empty();
  while (true) {
    const double now = std::max(m_time - m_round, 0.0);
    const bool ends = loops && now >= m_length - tiny;
    const double to = ends ? m_length : now;
    values().move(m_seen, to);
    if (!playCues(std::exchange(m_seen, to), to)) return false;
    if (!ends) return true;
    m_round += m_length;
    m_seen = -1;
  }
}

bool LayerPlayer::playCues(double from, double to) {
  const int turn = m_turn;
  for (auto& line : m_state->timed) {
    if (line.time <= from + tiny) continue;
    if (line.time > to + tiny) break;
    ::playCues(line, m_animator.object(), {}, m_animator.timedLineEvents);
    if (!isStillCurrent(turn)) return false;
  }
  return true;
}

double LayerPlayer::pace() const { return paceOf(*m_state, m_animator); }

// ---- Choosing the next state, and copying states

const AnimationState* LayerPlayer::takeTriggeredState() {
  auto& parameters = m_animator.parameters();
  if (std::exchange(m_lastTriggerSearch, parameters.changeCount()) == parameters.changeCount())
    return nullptr;
  if (!parameters.canStartSomeState()) return nullptr;
  for (auto& state : m_layer.states) {
    if (!parameters.shouldStart(state)) continue;
    parameters.markTriggersUsed(state);
    if (canBeFollowedBy(state)) return &state;
  }
  return nullptr;
}

// Returns the state that begins now because of the parameters' values; null if the current state stays.
const AnimationState* LayerPlayer::findStateToBegin() {
  if (!m_state) return nullptr;  // a listener of graphExited has switched the object off
  if (const auto* state = findEarlySuccessor()) return state;
  auto& parameters = m_animator.parameters();
  const std::pair now{m_turn, parameters.changeCount()};
  if (std::exchange(m_lastStateSearch, now) == now) return nullptr;
  if (m_wasTriggered || !m_state->next.empty()) return nullptr;
  for (auto& state : m_layer.states) {
    if (state.when.empty() || !parameters.match(state) || !canBeFollowedBy(state)) continue;
    return &state == m_state ? nullptr : &state;
  }
  const bool ends = !parameters.match(*m_state) && &startState() != m_state && canBeFollowedBy(startState());
  return ends ? &startState() : nullptr;
}

// Returns the state that must interrupt the current one now; null if there is none.
const AnimationState* LayerPlayer::findEarlySuccessor() const {
  if (m_state->givesWay.empty() || m_time < m_state->after - tiny) return nullptr;
  for (auto& name : m_state->givesWay) {
    const auto* state = m_layer.find(name);
    if (m_animator.parameters().match(*state)) return state;
  }
  return nullptr;
}

// Returns the first state of `next` whose conditions hold, otherwise the last. Null if `next` is empty.
const AnimationState* LayerPlayer::findSuccessor() const {
  const AnimationState* state = nullptr;
  for (auto& name : m_state->next) {
    state = name == "exit" ? &graphExit : m_layer.find(name);
    if (m_animator.parameters().match(*state)) break;
  }
  return state;
}

const AnimationState& LayerPlayer::startState() const {
  return m_layer.start.empty() ? m_layer.states[0] : *m_layer.find(m_layer.start);
}

bool LayerPlayer::canBeFollowedBy(const AnimationState& state) const {
  return m_state->only.empty() || std::ranges::count(m_state->only, state.name);
}

// Returns a random state from `state.pick`, or `state` itself if that list is empty.
const AnimationState& LayerPlayer::chooseVariant(const AnimationState& state) {
  if (state.pick.empty()) return state;
  // Do not use gameRandom() here: animations must not change the random numbers that the rest of the game
  // gets.
  static const auto draws = [] {
    std::array<uint32_t, 32> draws;
    std::ranges::generate(draws, std::mt19937(42));
    return draws;
  }();
  const size_t draw = m_picks[&state]++ % draws.size();
  return chooseVariant(*m_layer.find(state.pick[draws[draw] % state.pick.size()]));
}

void LayerPlayer::playSameStateAs(const LayerPlayer& other) {
  const auto* state = other.m_state ? m_layer.find(other.m_state->name) : nullptr;
  if (!state) return;
  play(*state, other.isBlending() ? 0 : other.progress());
  m_wasTriggered = other.m_wasTriggered;
}

// ---- Data of animation states

const ModelFile::Clip* LayerPlayer::clipOf(const AnimationState& state) const {
  const auto model = state.clip.empty() ? nullptr : m_animator.model();
  const ModelFile* file = model ? model->data() : nullptr;
  return file ? file->clip(state.clip) : nullptr;
}

double LayerPlayer::lengthOf(const AnimationState& state) const {
  if (state.length > 0) return state.length;
  if (const auto* clip = clipOf(state)) return clip->length;
  return state.timed.empty() ? 0 : state.timed.back().time;
}

void LayerPlayer::addClips(std::vector<PlayingClip>& clips) const {
  const auto add = [&](const AnimationState* state, double time, double weight) {
    if (const auto* clip = state ? clipOf(*state) : nullptr) {
      const auto number = static_cast<int>(clip - m_animator.model()->data()->clips.data());
      clips.push_back({number, timeIn(*clip, time, state->loop), static_cast<float>(weight)});
    }
  };
  if (isBlending()) {
    for (auto& before : m_before) add(before.state, before.time, &before == &m_before[0] ? 1 : before.weight);
  }
  add(m_state, m_time, clipWeight());
}

// Returns the values in the scene that the current state changes over time, such as positions and colours.
MovingValues& LayerPlayer::values() {
  const auto found = m_values.find(m_state);
  if (found != m_values.end()) return found->second;
  try {
    return m_values.emplace(m_state, MovingValues(m_state->timed, m_animator.object())).first->second;
  } catch (const std::runtime_error& error) {
    logError(error.what());
    return m_values.emplace(m_state, MovingValues()).first->second;
  }
}
