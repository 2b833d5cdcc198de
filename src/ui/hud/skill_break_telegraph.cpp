#include "ui/hud/skill_break_telegraph.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "fight/combat/skill_break_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/skill_events.h"
#include "player/binder.h"
#include "ui/hud/over_world.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(SkillBreakTelegraph)

void SkillBreakTelegraph::enabled() {
  on(GameLogic::skillEvents().SkillBreakActivated, &SkillBreakTelegraph::onSkillBroken);
}

void SkillBreakTelegraph::onSkillBroken(GameLogic::Fighter boss) {
  if (!m_isCharging || !(boss == m_boss)) return;
  end("Breaks");
}

void SkillBreakTelegraph::end(std::string_view state) {
  m_isCharging = false;
  Mark->speed = 1;
  Mark->play(state);
}

// Returns where the mark points: the top of the boss's head. If the boss crouches or digs itself into the
// ground, the mark stays higher, because below it the player looks for the place where the boss will strike.
static Vector3 placeOver(CharacterView& boss) {
  constexpr float lowest = 0.8f;  // as a share of the height of the standing boss
  Vector3 place = boss.topOfMovingHead();
  place.y = std::max(place.y, lerp(boss.object().position(), boss.top(), lowest).y);
  return place;
}

void SkillBreakTelegraph::lateUpdate() {
  const bool isFighting = GameLogic::isFighting();
  const auto* charge = isFighting ? GameLogic::Binder::SkillBreakSystem->activeCharge() : nullptr;
  const bool begins = charge && !(m_isCharging && m_boss == charge->Caster);
  if (charge) m_boss = charge->Caster;
  const auto view = isFighting && m_boss && !m_boss->IsDead
                        ? Binder::RoomView->getCharacterViewForCharacter(m_boss)
                        : nullptr;
  Mark->object().setActive(bool(view.get()));
  if (!view) {
    m_boss = {};
    m_isCharging = false;
    return;
  }
  if (begins) m_place = placeOver(*view);
  follow(*view);
  if (begins) Mark->play("Comes");
  if (m_isCharging && !charge) end("Strikes");
  if (!charge) return;
  m_isCharging = true;
  const float left = float(charge->BreakableTimeRemaining / charge->BreakableTime);
  Left->fill = left;
  // The mark beats up to this many times as fast when hardly any time is left.
  constexpr float fastest = 2.5f;
  Mark->speed = lerp(fastest, 1.f, left);
}

namespace {
// Moves the mark sideways where it would hide something: the boss's face, if there is no room above `head`,
// the icons at the left edge of the screen, or the damage to the boss at the right edge. Lengths are shares
// of the screen's width and height.
void keepClear(SceneObject& mark, Vector3 head) {
  constexpr float besideHead = 0.27f, icons = 0.3f, damage = 0.5f;
  const auto canvas = mark.findHereOrAbove<Canvas>();
  Vector2 place = canvas->toViewport(mark.position());
  const float missing = Binder::RoomView->RoomCamera->MainCamera->toViewport(head).y - place.y;
  const float aside = std::clamp(4 * missing, 0.f, besideHead);
  // Beside the head, the mark has no other place: the damage then appears below the mark.
  const float rightmost = 1 - std::lerp(damage, icons, aside / besideHead);
  place.x = std::clamp(place.x + (place.x < 0.5f ? aside : -aside), icons, rightmost);
  mark.setPosition(canvas->fromViewport(place));
}
}  // namespace

// Keeps the mark over the boss's head, also while the boss leans or jumps. The mark follows a little later,
// so that it does not tremble with each movement.
void SkillBreakTelegraph::follow(CharacterView& boss) {
  constexpr double quickness = 14;  // a higher value lets the mark follow more closely
  const float share = float(1 - std::exp(-quickness * clock().unscaledDelta));
  m_place = lerp(m_place, placeOver(boss), share);
  const bool isBeforeCamera = moveToWorldPoint(Mark->object(), m_place);
  Mark->object().rect->alpha = isBeforeCamera ? 1 : 0;
  if (isBeforeCamera) keepClear(Mark->object(), m_place);
}
}  // namespace PlayerView
