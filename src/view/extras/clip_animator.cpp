#include "view/extras/clip_animator.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/scene.h"
#include "engine/system/random.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/game_state.h"

namespace PlayerView {
namespace {
// Returns random numbers for animations. Numbers taken from gameRandom() would change the fight.
Random& chance() {
  static Random random(42);
  return random;
}
}  // namespace

// ---- The character, and the clips that its model has

void AbstractCharacterAnimator::created() {
  m_model = object().findWithin<Model>(true);
  m_states = getStateClipLinks();
  m_actions = getActionClipLinks();
  for (auto& [state, parameters] : m_states) parameters.names = addExistingClips(parameters.names, true);
  for (auto& [action, parameters] : m_actions) parameters.names = addExistingClips(parameters.names, false);
}

// Adds to m_clips those of the named clips that the model has. Returns their names.
std::vector<std::string> AbstractCharacterAnimator::addExistingClips(const std::vector<std::string>& names,
                                                                     bool loops) {
  std::vector<std::string> known;
  const ModelFile* file = m_model ? m_model->data() : nullptr;
  for (auto& name : names) {
    const auto* clip = file ? file->clip(name) : nullptr;
    if (!clip) continue;
    known.push_back(name);
    if (!find(name)) m_clips.push_back({.name = name, .length = clip->length, .loops = loops});
  }
  return known;
}

AbstractCharacterAnimator::Clip* AbstractCharacterAnimator::find(std::string_view name) {
  const auto found = std::ranges::find(m_clips, name, &Clip::name);
  return found == m_clips.end() ? nullptr : &*found;
}

GameLogic::Fighter AbstractCharacterAnimator::character() const {
  const auto seen = view();
  return seen ? seen->Character : nullptr;
}

float AbstractCharacterAnimator::getActionDuration(Action action) const {
  const auto found = m_actions.find(action);
  if (found == m_actions.end() || found->second.names.empty()) return 0;
  return std::ranges::find(m_clips, found->second.names[0], &Clip::name)->length;
}

// ---- Starting, blending and stopping clips

float AbstractCharacterAnimator::NormalizedTransitionTime() const {
  return m_transitionDuration > 0 ? std::min(1.f, m_transitionTime / m_transitionDuration) : 1;
}

void AbstractCharacterAnimator::fadeToClip(Clip& next, float duration) {
  resetTransitionTimer(duration);
  for (auto& clip : m_clips) {
    clip.from = clip.weight;
    clip.to = 0;
  }
  next.to = 1;
  next.plays = true;
}

void AbstractCharacterAnimator::enabled() {
  on(GameLogic::combatEvents().CharacterConditionChanged, &AbstractCharacterAnimator::freezeIfStunned);
  m_targetState = State::NONE;
  m_currentAction = Action::NONE;
  for (auto& clip : m_clips) clip.weight = 0;
  const auto idle = m_states.find(State::IDLE);
  Clip* clip = idle == m_states.end() || idle->second.names.empty() ? nullptr : find(idle->second.names[0]);
  if (!clip) return;
  fadeToClip(*clip, 0);
  clip->time = 0.3f * clip->length;
  clip->speed = clip->weight = 1;
}

void AbstractCharacterAnimator::disabled() {
  if (m_model) m_model->playing.clear();
}

void AbstractCharacterAnimator::freeze() {
  for (auto& clip : m_clips) clip.plays = false;
}

void AbstractCharacterAnimator::freezeIfStunned(GameLogic::Fighter who, data::CharacterCondition condition,
                                                bool hasItNow) {
  if (hasItNow && condition == data::CharacterCondition::Stun && who == character()) freeze();
}

// ---- States and actions

std::optional<AbstractCharacterAnimator::StateAndSpeed> AbstractCharacterAnimator::wantedState() {
  const auto seen = view();
  if (seen && seen->IsMenuView) return StateAndSpeed{getMenuViewDefaultState()};
  if (!seen || !seen->Character || !GameLogic::activeRun()) return StateAndSpeed();
  if (seen->Character->IsDead || seen->Character->Stunned()) return {};
  return onGetTargetAnimationState();
}

// Starts a clip for the wanted state if that state has changed.
void AbstractCharacterAnimator::followWantedState() {
  const auto wanted = wantedState();
  if (!wanted || wanted->state == m_targetState) return;
  m_targetState = wanted->state;
  const auto state = m_states.find(wanted->state);
  if (state != m_states.end() && !state->second.names.empty()) {
    auto& names = state->second.names;
    Clip& clip = *find(names[size_t(chance().whole(0, int(names.size())))]);
    fadeToClip(clip, state->second.transitionDuration);
    // Begin at a random second of the clip. Otherwise, characters that start it together would move exactly
    // alike.
    clip.time = float(chance().fraction()) * clip.length;
    clip.speed = wanted->speed;
  }
  OnAnimationStateChanged(m_targetState);
}

void AbstractCharacterAnimator::startAction(Action action, float duration, bool overrideSelf, int clipIndex,
                                            float stillAt) {
  const auto found = m_actions.find(action);
  if (found == m_actions.end() || (!overrideSelf && action == m_currentAction)) return;
  const float delay = found->second.randomDelay;
  const Delayed start{float(chance().fraction()) * delay, action, duration, clipIndex, stillAt};
  if (delay > 0) {
    m_delayedAction = start;
  } else {
    begin(start);
  }
}

void AbstractCharacterAnimator::begin(const Delayed& start) {
  const auto& action = m_actions.at(start.action);
  const int count = int(action.names.size());
  const int index = start.clipIndex == anyClip ? chance().whole(0, count) : start.clipIndex;
  if (index < 0 || index >= count) return;
  Clip& clip = *find(action.names[size_t(index)]);
  const bool moves = start.stillAt == moving;
  fadeToClip(clip, moves ? action.transitionDuration : start.duration);
  clip.time = moves ? 0 : start.stillAt;
  clip.speed = !moves ? 0 : start.duration > 0 ? clip.length / start.duration : 1;
  m_currentAction = start.action;
  m_actionTime = 0;
  m_actionDuration = start.duration;
  // Forget the state, or followWantedState() would not play the state's clip again after this action.
  m_targetState = State::NONE;
  OnAnimationActionTriggered(start.action);
}

// ---- Updates in each frame

void AbstractCharacterAnimator::animate() {
  const float time = float(UseUnscaledTime ? clock().unscaledDelta : clock().delta);
  if (m_delayedAction && (m_delayedAction->delay -= time) <= 0) begin(*std::exchange(m_delayedAction, {}));
  if (m_currentAction == Action::NONE) {
    followWantedState();
  } else if (NormalizedTransitionTime() >= 1) {
    if (m_actionTime > m_actionDuration * m_actions.at(m_currentAction).detransitionPercentage) stopAction();
    m_actionTime += time;
  }
  advance(time);
  show();
  m_transitionTime += time;
}

void AbstractCharacterAnimator::advance(float seconds) {
  const float share = NormalizedTransitionTime();
  for (auto& clip : m_clips) {
    clip.weight = lerp(clip.from, clip.to, share);
    if (!clip.plays) continue;
    clip.time += seconds * clip.speed;
    clip.time = clip.loops ? std::fmod(clip.time, clip.length) : std::min(clip.time, clip.length);
  }
}

// Passes the clips and their weights to the model.
void AbstractCharacterAnimator::show() {
  if (!m_model) return;
  m_model->playing.clear();
  float sum = 0;
  for (auto& clip : m_clips) {
    if (clip.weight <= 0) continue;
    sum += clip.weight;
    const auto& clips = m_model->data()->clips;
    const auto number = std::ranges::find(clips, clip.name, &ModelFile::Clip::name) - clips.begin();
    // Divide by the sum of the weights so far: the model blends each clip into those before it.
    m_model->playing.push_back({int(number), clip.time, clip.weight / sum});
  }
}
}  // namespace PlayerView
