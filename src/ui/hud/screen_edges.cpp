#include "ui/hud/screen_edges.h"

#include <algorithm>
#include <cmath>

#include "data/looks/sounds.h"
#include "engine/screens/rect.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/skill_events.h"
#include "fight/squad/switch_character.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "ui/hud/hp_indicator.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(ScreenEdges)

namespace {
// Whether the monster that fights has so little health left that the player should be alarmed.
bool isMonsterFailing() {
  const auto monster = GameLogic::activeMonster();
  return GameLogic::isFighting() && monster && !monster->IsDead && !GameLogic::IsSwapping() &&
         monster->CurrentHpNormalized() < lowHealth;
}

// Whether no other monster of the squad could take the place of the one that fights.
bool isLastMonster() {
  return std::ranges::count_if(GameLogic::player().squad.CharacterInstances,
                               [](auto& member) { return member && !member->IsDead; }) == 1;
}

// Returns how bright the edges are during a heartbeat: it has a loud and a soft thump. `beat`: from 0 to 1.
float brightnessOfBeat(float beat) {
  constexpr float second = 0.28f, softer = 0.7f, fades = 4.5f;
  const float loud = std::exp(-fades * beat);
  return beat < second ? loud : std::max(loud, softer * std::exp(-fades * (beat - second)));
}
}  // namespace

void ScreenEdges::enabled() {
  on(GameLogic::combatEvents().CharacterDealtDamage, &ScreenEdges::onDealtDamage);
  on(GameLogic::skillEvents().SkillBreakActivated, &ScreenEdges::onSkillBroken);
}

void ScreenEdges::onDealtDamage(const GameLogic::DealtDamage& blow) {
  if (blow.target && blow.wasCharged) flash(*Hurt, m_hurtFades);
}
void ScreenEdges::onSkillBroken(GameLogic::Fighter) { flash(*Triumph, m_triumphFades); }

// The edges beat faster, the less health the monster has left. Only the last monster's heart is heard.
void ScreenEdges::update() {
  constexpr float calm = 1.15f, hasty = 0.7f;    // seconds from beat to beat
  constexpr float ofLast = 1, ofOthers = 0.45f;  // how bright the edges get
  const bool beats = isMonsterFailing();
  if (beats && m_beat >= 1) {
    m_beat = 0;
    if (isLastMonster()) playSound(data::soundNamed("SfxGameplay_Heartbeat"));
  }
  Failing->setActive(m_beat < 1);
  if (m_beat >= 1) return;
  const float health = beats ? GameLogic::activeMonster()->CurrentHpNormalized() / lowHealth : 1;
  m_beat += float(clock().delta) / std::lerp(hasty, calm, health);
  Failing->rect->alpha = (isLastMonster() ? ofLast : ofOthers) * brightnessOfBeat(m_beat);
}

void ScreenEdges::flash(SceneObject& edges, Tween& fading) {
  constexpr double seconds = 0.8;
  edges.setActive(true);
  edges.rect->alpha = 1;
  fading = Sequence().then(fadeTo(edges, 0, seconds, Easing::Function::IN_QUAD)).hide(edges).start(object());
}
}  // namespace PlayerView
