#include "view/characters/wind_up.h"

#include <algorithm>
#include <array>

#include "data/characters/bodies.h"
#include "data/enums/skill_animation_type.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/effects/effect_system.h"

namespace PlayerView {
void WindUp::begin(data::SkillAnimationType skill, double seconds) {
  constexpr std::array states = {"Charge 0", "Charge 1", "Charge 2"};
  constexpr std::array skills = {"Skill 0", "Skill 1", "Skill 2"};
  const std::string_view state = states[size_t(skill) % states.size()];
  if (!m_boss.has(state)) return;
  m_blow = data::clipHitTime(m_boss.view().Character->Prefab(), clipOf(skill));
  m_untilBlow = seconds + m_blow;
  if (m_state == state) return;
  m_lasts = m_untilBlow;
  m_boss.blendTo(state);
  m_state = state;
  m_skill = skills[size_t(skill) % skills.size()];
}

void WindUp::update() {
  constexpr double strikes = 0.1;  // seconds from the end of the wind-up to the blow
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
  const bool waits = boss.ChargedSkill && !GameLogic::isFighting();
  if (!waits) m_untilBlow -= m_boss.clock().delta;
  if (m_untilBlow <= strikes) return strike();
  const double left = std::max(1 - now.progress, 0.) * now.length;
  m_boss.setSpeed(float(left / (m_untilBlow - strikes)));
  m_boss.view().Strain = float(1 - m_untilBlow / m_lasts);
}

// Plays the skill's clip from the moment before the blow, and shows that it is harder than others: the boss's
// body stretches upwards, and dust flies from the road.
void WindUp::strike() {
  constexpr float stretches = 0.3f;
  const std::string_view skill = m_skill;
  end();
  m_boss.blendTo(skill, std::max(m_blow - m_untilBlow, 0.));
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
