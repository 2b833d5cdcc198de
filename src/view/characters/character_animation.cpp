#include "view/characters/character_animation.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "data/enums/skill_animation_type.h"
#include "data/enums/skill_type.h"
#include "engine/scene/scene.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/attack.h"
#include "player/binder.h"
#include "player/characters/character_instance_data.h"
#include "view/characters/character_view.h"

namespace PlayerView {
DEFINE_COMPONENT(CharacterAnimation)

namespace {
constexpr float MAX_SPEED_SCALE = 10, MIN_SPEED_SCALE = 0.01f;
// Degrees a second at which the animation of turning plays at normal speed.
constexpr float turningOfClip = 150;
constexpr float minTurning = 45;  // degrees a second; in slower turns, the feet stay still

const bool registeredAtStart =
    registerTriggersSetByCode({"Attack"}) && registerTriggersSetByCode(namesOf(CharacterAnimationTrigger{}));

void resetTriggersAndState(Animator& animator) {
  animator.resetAllTriggers();
  animator.set("CharacterAnimationState", 0);
}
}  // namespace

void CharacterAnimation::Initialize(CharacterView& view) {
  m_view = view;
  RefreshAnimators();
}

void CharacterAnimation::RefreshAnimators() {
  m_animators = object().findAllWithin<Animator>(true);
  std::erase_if(m_animators,
                [](auto& animator) { return !animator->hasParameter("CharacterAnimationState"); });
  for (auto& animator : m_animators) {
    animator->resetAllTriggers();
    if (animator != m_animators[0]) animator->copyStatesFrom(*m_animators[0]);
  }
}

void CharacterAnimation::Send(AnimationTriggerEvent event, const AnimationFilterData& data) {
  const auto isValid = [&](auto& row) { return row.triggerEvent == event && row.IsValid(*m_view, data); };
  int highest = 0;
  for (auto& row : triggers) {
    if (isValid(row)) highest = std::max(highest, row.priority);
  }
  bool isAnswered = false;
  for (auto& row : triggers) {
    if (!isValid(row) || row.priority < highest) continue;
    SendTrigger(row.animationTrigger);
    isAnswered = true;
  }
  if (event == AnimationTriggerEvent::HERO_REVIVED && !isAnswered)
    // `triggers` has no animation in which this character gets up, so show it standing at once.
    Reset();
}

void CharacterAnimation::set(std::string_view name, double value) {
  for (auto& animator : m_animators) animator->set(name, value);
}

// Ignores RUN while the animation of a skill plays: RUN could end that animation too early.
void CharacterAnimation::SendState(CharacterAnimationState state) {
  if (state != CharacterAnimationState::RUN || !m_view->Character || !m_view->Character->IsExecutingAnimation)
    set("CharacterAnimationState", double(state));
}

void CharacterAnimation::SendTrigger(CharacterAnimationTrigger trigger) {
  using enum CharacterAnimationTrigger;
  if (m_view->Character && m_view->Character->IsExecutingAnimation) return;
  if (m_windUp.isOn() && !m_view->Character->IsDead && !m_view->Character->Stunned()) return;
  const bool strikes = trigger == ATTACK_MELEE || trigger == ATTACK_RANGED;
  if (strikes) set("AttackIndex", takeAttackIndex());
  for (auto& animator : m_animators) animator->setTrigger(strikes ? "Attack" : nameOf(trigger));
}

// Returns the index of the animation for this attack, and chooses the next one. The indices of heavy attacks
// follow those of ordinary ones. Each third blow is heavy, so six blows pass before the order repeats.
int CharacterAnimation::takeAttackIndex() {
  const int count = std::max(attackAnimCount, 1);
  const int index = std::exchange(m_attackIndex, (m_attackIndex + 1) % count);
  const bool isHeavy = hasHeavyAttacks && m_view->Character && GameLogic::isHeavyBlow(*m_view->Character);
  return isHeavy ? count + index : index;
}

void CharacterAnimation::Reset() {
  m_windUp.end();
  m_standsFor = 0;
  for (auto& animator : m_animators) {
    resetTriggersAndState(*animator);
    animator->play(resetStateName);
  }
}

void CharacterAnimation::blendToResetState() {
  for (auto& animator : m_animators) {
    resetTriggersAndState(*animator);
    animator->blendTo(resetStateName);
  }
}

void CharacterAnimation::blendTo(std::string_view state, double from) {
  for (auto& animator : m_animators) {
    animator->resetAllTriggers();
    animator->blendTo(state, from);
  }
}

void CharacterAnimation::setSpeed(float speed) {
  for (auto& animator : m_animators) animator->speed = speed;
}

bool CharacterAnimation::has(std::string_view state) const {
  return animator() && animator()->hasState(state);
}

void CharacterAnimation::update() {
  if (!m_view || m_animators.empty()) return;
  if (m_view->IsMenuView) return SendState(CharacterAnimationState::IDLE_MENU);
  if (!m_view->Character) return;
  const GameLogic::CharacterInstance& character = *m_view->Character;
  updateStandingTime();
  SendState(state());
  // SendTrigger() does nothing while the animation of a skill plays, so a stun can be lost. Send it again
  // afterwards.
  if (character.Stunned() && !character.IsDead && has("STUN") && animator()->state().name != "STUN")
    SendTrigger(CharacterAnimationTrigger::STUN);
  updateGait();
  updateTurnSteps();
  m_windUp.update();
}

void CharacterAnimation::playSkill(data::SkillAnimationType skill) {
  using enum data::SkillType;
  if (m_windUp.isOn()) return m_windUp.strikeSoon();
  // The triggers' table names the three clips by these skills. Skill_0b to Skill_2b have the same clips as
  // Skill_0 to Skill_2.
  Send(AnimationTriggerEvent::SKILL_ACTIVATED,
       {.usedSkill = std::array{Leap, Slam, Clone}[size_t(skill) % 3]});
}

// Measures how long the character has really stood or moved: a crowd can push it, or a wall stop it.
void CharacterAnimation::updateStandingTime() {
  // Speeds in metres a second, for a character of size 1. A speed between them can come from a push, and
  // counts as neither standing nor walking.
  constexpr float standsBelow = 0.1f, walksAbove = 0.6f;
  const float speed = m_view->speed() / m_view->size();
  if (speed < standsBelow)
    m_standsFor = std::max(m_standsFor, 0.0) + clock().delta;
  else
    m_standsFor = speed > walksAbove ? std::min(m_standsFor, 0.0) - clock().delta : 0;
}

// Chooses the clip for walking or for running, and sets the clip's speed so that the feet do not slide.
void CharacterAnimation::updateGait() {
  const auto model = animator()->model();
  const ModelFile* file = model ? model->data() : nullptr;
  const auto* walk = file ? file->clip("walk") : nullptr;
  const auto* run = file ? file->clip("run") : nullptr;
  const float size = m_view->size() * animator()->object().local().scale.x;
  const float speed = m_view->speed() / size;
  float clipSpeed = runClipSpeedFactor();
  if (walk && walk->stride > 0) {
    const float border = run && run->stride > 0 ? std::sqrt(walk->stride * run->stride) : speed + 1;
    if (speed > 0) m_walks = speed < border * (m_walks ? 1.1f : 0.9f);
    clipSpeed = speed / (m_walks ? walk : run)->stride;
  }
  set("Walks", m_walks);
  set("RunSpeed", clipSpeed);
}

// Makes the character's feet step while it turns on the spot. If it turns so fast that it hops, it takes no
// steps.
void CharacterAnimation::updateTurnSteps() {
  const float facing = m_view->object().rotation().eulerAngles().y;
  const float turned = std::remainder(facing - std::exchange(m_facing, facing), 360.f);
  const float turning = turned / std::max(float(clock().delta), 1e-3f);
  const bool steps = std::abs(turning) >= minTurning && !m_view->isHopping();
  const int way = !steps ? 0 : turning > 0 ? 1 : -1;
  // Change the turning animation only after a moment, so that the character does not twitch in short turns.
  constexpr double moment = 0.1;
  m_turnsOtherwise = way == m_turns ? 0 : m_turnsOtherwise + clock().delta;
  if (m_turnsOtherwise > moment) m_turns = way;
  set("Turns", m_turns);
  set("TurnSpeed", std::abs(turning) / turningOfClip);
}

CharacterAnimationState CharacterAnimation::state() const {
  const GameLogic::CharacterInstance& character = *m_view->Character;
  if (character.IsDead || character.Stunned() || character.HasMovementRestriction())
    return CharacterAnimationState::IDLE;
  constexpr double patience = 0.1;
  if (m_standsFor < -patience) return CharacterAnimationState::RUN;
  if (character.IsInAttackMode) return CharacterAnimationState::ATTACKING;
  const bool walks = character.Velocity != Vector3{} && m_standsFor < patience;
  return walks ? CharacterAnimationState::RUN : CharacterAnimationState::IDLE;
}

float CharacterAnimation::runClipSpeedFactor() const {
  const GameLogic::CharacterInstance& character = *m_view->Character;
  const auto* data = character.Data();
  const float base = data ? float(data->GetPermanentStat(data::BaseStat::MovementSpeed)) : 0;
  if (character.IsDead) return 0;
  if (base < 1e-5f) return MIN_SPEED_SCALE;
  const float faster =
      lerp(1.f, character.MovementSpeed() / base, std::clamp(speedModifierMultiplier, 0.f, 1.f));
  const float progress = character.RunAccelerationTimer.normalizedProgress();
  // A larger character makes larger movements, so its clip plays more slowly.
  return std::clamp(faster * accelerationCurve.at(progress) / m_view->size(), MIN_SPEED_SCALE,
                    MAX_SPEED_SCALE);
}
}  // namespace PlayerView
