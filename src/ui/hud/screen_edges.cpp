#include "ui/hud/screen_edges.h"

#include <algorithm>
#include <cmath>

#include "data/looks/sounds.h"
#include "engine/screens/rect.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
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

// A heartbeat has a loud thump at its beginning, and a soft one at this share of its time.
constexpr float second = 0.28f, softer = 0.7f;

// Returns how bright the edges are during a heartbeat. `beat`: from 0 to 1.
float brightnessOfBeat(float beat) {
  constexpr float fades = 4.5f;
  const float loud = std::exp(-fades * beat);
  return beat < second ? loud : std::max(loud, softer * std::exp(-fades * (beat - second)));
}

void playHeartbeat(float seconds) {
  const auto thump = data::soundNamed("SfxGameplay_Heartbeat");
  const float later = second * seconds;
  playSound(thump);
  playSound(thump, {.DelayMin = later, .DelayMax = later, .VolumeMultiplier = softer});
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

// The edges beat faster, the less health the monster has left, and strongest for the last monster. On the
// street, only the heart of the last monster is heard.
void ScreenEdges::update() {
  constexpr float calm = 1.15f, hasty = 0.7f;  // seconds from beat to beat
  // An alarm that goes on for long tires: after these beats, only the edges give it.
  constexpr int mostHeard = 5;
  const bool beats = isMonsterFailing();
  if (!beats && m_beat >= 1) {
    m_heard = 0;
    return Failing->setActive(false);
  }
  const float strength = isLastMonster() ? 1 : 0.45f;
  const float health = beats ? GameLogic::activeMonster()->CurrentHpNormalized() / lowHealth : 1;
  const float seconds = std::lerp(hasty, calm, health);
  if (m_beat >= 1) {
    m_beat = 0;
    if ((isLastMonster() || GameLogic::isBossFight()) && m_heard++ < mostHeard) playHeartbeat(seconds);
  }
  Failing->setActive(true);
  Failing->rect->alpha = strength * brightnessOfBeat(m_beat);
  m_beat += float(clock().delta) / seconds;
}

void ScreenEdges::flash(SceneObject& edges, Tween& fading) {
  constexpr double seconds = 0.8;
  edges.setActive(true);
  edges.rect->alpha = 1;
  fading = Sequence().then(fadeTo(edges, 0, seconds, Easing::Function::IN_QUAD)).hide(edges).start(object());
}
}  // namespace PlayerView
