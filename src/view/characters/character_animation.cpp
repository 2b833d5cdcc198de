#include "view/characters/character_animation.h"

#include <algorithm>
#include <cmath>

#include "logic/characters/character_instance.h"
#include "logic/characters/character_instance_data.h"
#include "view/characters/character_view.h"

namespace PlayerView {
DEFINE_COMPONENT(CharacterAnimation)

namespace {
constexpr float MAX_SPEED_SCALE = 10, MIN_SPEED_SCALE = 0.01f;
}

void CharacterAnimation::Initialize(CharacterView& view) {
  m_view = view;
  m_animator = object().findBelow<Animator>(true);
}

void CharacterAnimation::Send(AnimationTriggerEvent event) {
  bool isAnswered = false;
  for (auto& row : triggers) {
    if (row.triggerEvent != event) continue;
    SendTrigger(row.animationTrigger);
    isAnswered = true;
  }
  if (event == AnimationTriggerEvent::HERO_REVIVED && !isAnswered) Reset();  // nobody fights lying down
}

void CharacterAnimation::SendState(CharacterAnimationState state) {
  if (!m_view->Character || !m_view->Character->IsExecutingAnimation)
    m_animator->set("CharacterAnimationState", double(state));
}

void CharacterAnimation::SendTrigger(CharacterAnimationTrigger trigger) {
  using enum CharacterAnimationTrigger;
  if (m_view->Character && m_view->Character->IsExecutingAnimation) return;
  if (trigger != ATTACK_MELEE && trigger != ATTACK_RANGED) return m_animator->setTrigger(nameOf(trigger));
  m_animator->set("AttackIndex", m_attackIndex);
  m_animator->setTrigger("Attack");
  m_attackIndex = (m_attackIndex + 1) % std::max(attackAnimCount, 1);
}

void CharacterAnimation::Reset() {
  m_animator->resetAllTriggers();
  m_animator->set("CharacterAnimationState", 0);
  m_animator->play(resetStateName);
}

void CharacterAnimation::update() {
  if (!m_view || !m_animator) return;
  if (m_view->IsMenuView) return SendState(CharacterAnimationState::IDLE_MENU);
  if (!m_view->Character) return;
  SendState(state());
  setGait(runSpeed());
}

// Small ones run where grown ones stomp: the clip whose own speed is nearer plays, so fast that no foot
// slides.
void CharacterAnimation::setGait(float runSpeed) {
  const auto model = m_animator->model();
  const ModelFile* file = model ? model->data() : nullptr;
  const auto* walk = file ? file->clip("walk") : nullptr;
  const auto* run = file ? file->clip("run") : nullptr;
  const float size = m_view->size() * m_animator->object().local().scale.x;
  const float speed = length(m_view->Character->Velocity) / size;
  if (walk && walk->stride > 0 && speed > 0) {
    const float border = run && run->stride > 0 ? std::sqrt(walk->stride * run->stride) : speed + 1;
    m_walks = speed < border * (m_walks ? 1.1f : 0.9f);
    runSpeed = speed / (m_walks ? walk : run)->stride;
  }
  m_animator->set("Walks", m_walks);
  m_animator->set("RunSpeed", runSpeed);
}

CharacterAnimationState CharacterAnimation::state() const {
  const GameLogic::CharacterInstance& character = *m_view->Character;
  if (character.Stunned() || character.HasMovementRestriction()) return CharacterAnimationState::IDLE;
  if (character.IsInAttackMode) return CharacterAnimationState::ATTACKING;
  return dot(character.Velocity, character.Velocity) > 1e-10f ? CharacterAnimationState::RUN
                                                              : CharacterAnimationState::IDLE;
}

float CharacterAnimation::runSpeed() const {
  const GameLogic::CharacterInstance& character = *m_view->Character;
  const auto* data = character.Data();
  const float base = data ? float(data->GetPermanentStat(data::BaseStat::MovementSpeed)) : 0;
  if (character.IsDead) return 0;
  if (base < 1e-5f) return MIN_SPEED_SCALE;
  const float faster =
      lerp(1.f, character.MovementSpeed() / base, std::clamp(speedModifierMultiplier, 0.f, 1.f));
  const float progress = character.RunAccelerationTimer.normalizedProgress();
  // Large ones take long steps.
  return std::clamp(faster * accelerationCurve.at(progress) / m_view->size(), MIN_SPEED_SCALE,
                    MAX_SPEED_SCALE);
}
}  // namespace PlayerView
