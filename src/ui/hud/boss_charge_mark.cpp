#include "ui/hud/boss_charge_mark.h"

#include "fight/combat/skill_break_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "ui/hud/over_world.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(BossChargeMark)

void BossChargeMark::lateUpdate() {
  const auto* charge =
      GameLogic::isFighting() ? GameLogic::Binder::SkillBreakSystem->activeCharge() : nullptr;
  const auto view = charge ? Binder::RoomView->getCharacterViewForCharacter(charge->caster) : nullptr;
  Mark->setActive(view && moveToWorldPoint(*Mark, view->top()));
  if (Mark->active()) Left->fill = float(charge->secondsLeft / charge->seconds);
}
}  // namespace PlayerView
