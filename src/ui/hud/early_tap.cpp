#include "ui/hud/early_tap.h"

#include "core/root/binder.h"
#include "engine/screens/controls.h"
#include "engine/screens/touch_input.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/game_state.h"

namespace PlayerView {
namespace {
struct KeptTap {
  Ref<Button> button;          // null: no tap is kept
  GameLogic::Fighter monster;  // the active monster at the time of the tap
  double until = 0;            // when the tap is forgotten, in unscaled time
} kept;

bool canBeTapped(const Button& button) {
  const auto& touch = App::Binder::Touch;
  return touch && touch->reacts && controlAt(pixelsOf(button.object()).centre()).get() == &button;
}
}  // namespace

void keepTap(Button& button) {
  kept = {button, GameLogic::activeMonster(), button.clock().unscaledTime + earlyTapPatience};
}

void forgetTap() { kept = {}; }

bool hasKeptTap(const Button& button, bool isRested) {
  if (kept.button.get() != &button) return false;
  const auto monster = GameLogic::activeMonster();
  const double now = button.clock().unscaledTime;
  if (isRested && monster && monster->IsExecutingSkill && GameLogic::isFighting())
    kept.until = now + earlyTapPatience;
  const bool isSameMonster = monster && !monster->IsDead && kept.monster == monster;
  if (!isSameMonster || now >= kept.until || !canBeTapped(button)) forgetTap();
  return bool(kept.button);
}
}  // namespace PlayerView
