#include "view/characters/wind_up.h"

#include <algorithm>
#include <array>

#include "data/characters/bodies.h"
#include "data/enums/skill_animation_type.h"
#include "fight/characters/character_instance.h"
#include "fight/combat/skill_break_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/effects/effect_system.h"

namespace PlayerView {
void WindUp::begin(data::SkillAnimationType skill, double seconds) {
  constexpr std::array states = {"Skill 0", "Skill 1", "Skill 2"};
  const std::string_view state = states[size_t(skill) % states.size()];
  const double blow = data::clipHitTime(m_boss.view().Character->Prefab(), clipOf(skill));
  if (blow == 0 || !m_boss.has(state)) return;
  m_blow = blow;
  m_untilBlow = seconds + blow;
  if (m_state == state) return;
  m_lasts = m_untilBlow;
  m_boss.blendTo(state);
  m_state = state;
}

void WindUp::update() {
  constexpr double strikes = 0.1;  // seconds from the last pose before the blow to the blow
  constexpr double raised = 0.6;   // the share of the wind-up in the clip that is played quickly
  constexpr float quick = 0.6f;
  if (!isOn()) return;
  const GameLogic::CharacterInstance& boss = *m_boss.view().Character;
  const auto now = m_boss.animator()->state();
  const bool isOver = now.name != m_state || boss.IsDead || boss.Stunned();
  const bool isGivenUp = !boss.ChargedSkill && !boss.IsExecutingSkill;
  const auto room = GameLogic::activeRoom();
  const bool hasWon = boss.ChargedSkill && room && room->CompletionTriggered;
  if (isOver) return end();
  if (isGivenUp || hasWon) {
    end();
    m_boss.blendToResetState();
    // SendTrigger() has ignored the cheer for the last blow, because the boss was winding up.
    if (hasWon) m_boss.Send(AnimationTriggerEvent::ENEMY_CHEER);
    return;
  }
  // The boss does not charge while the fight waits, for example for an open menu.
  const bool waits = (boss.ChargedSkill && !GameLogic::isFighting()) ||
                     GameLogic::Binder::SkillBreakSystem->isHeldBack(boss);
  if (!waits) m_untilBlow -= m_boss.clock().delta;
  const double place = now.progress * now.length, held = std::max(m_blow - strikes, 0.);
  if (m_untilBlow <= m_blow - place) return strike();
  const bool rises = place < raised * held || (now.blends && place < held);
  const double creeps = std::max(0., held - place) / std::max(m_untilBlow - strikes, 1e-3);
  m_boss.setSpeed(rises ? quick : float(std::min(creeps, 1.)));
  m_boss.view().Strain = float(1 - m_untilBlow / m_lasts);
}

// Ends the wind-up with the blow, and shows that it is harder than others: the boss's body stretches upwards,
// and dust flies from the road.
void WindUp::strike() {
  constexpr float stretches = 0.3f;
  end();
  m_boss.view().squash(-stretches);
  Binder::EffectSystem->playNamed("boss_strikes", m_boss.view().object().world());
}

void WindUp::end() {
  if (!isOn()) return;
  m_state = {};
  m_boss.view().Strain = 0;
  m_boss.setSpeed(1);
}
}  // namespace PlayerView
