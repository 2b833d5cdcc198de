#include "ui/hud/early_tap.h"

#include <algorithm>
#include <vector>

#include "core/root/binder.h"
#include "engine/screens/controls.h"
#include "engine/screens/touch_input.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/squad/switch_character.h"

namespace PlayerView {
namespace {
struct KeptTap {
  Ref<Button> button;
  double until;           // when the tap is forgotten, in unscaled time
  bool isRested = false;  // what the button last passed to hasKeptTap()
};
std::vector<KeptTap> kept;   // in the order in which the player has tapped
GameLogic::Fighter keptFor;  // the monster that the taps are for

bool canBeTapped(const Button& button) {
  const auto& touch = App::Binder::Touch;
  return touch && touch->reacts && controlAt(pixelsOf(button.object()).centre()).get() == &button;
}
}  // namespace

void keepTap(Button& button) {
  if (!(keptFor == GameLogic::commandedMonster())) forgetAllTaps();
  keptFor = GameLogic::commandedMonster();
  kept.push_back({button, button.clock().unscaledTime + earlyTapPatience});
}

void forgetTap(const Button& button) {
  const auto tap = std::ranges::find(kept, &button, [](const KeptTap& one) { return one.button.get(); });
  if (tap != kept.end()) kept.erase(tap);
  keptFor = GameLogic::commandedMonster();
}

void forgetAllTaps() { kept.clear(); }

bool hasKeptTap(const Button& button, bool isRested) {
  const auto monster = GameLogic::commandedMonster();
  if (!monster || monster->IsDead || !(keptFor == monster)) forgetAllTaps();
  const auto isOnButton = [&](const KeptTap& tap) { return tap.button.get() == &button; };
  if (std::ranges::none_of(kept, isOnButton)) return false;
  const double now = button.clock().unscaledTime;
  const bool isBusy = GameLogic::IsSwapping() || (monster->IsExecutingSkill && GameLogic::isFighting());
  for (KeptTap& tap : kept) {
    if (!isOnButton(tap)) continue;
    tap.isRested = isRested;
    if (isRested && isBusy) tap.until = now + earlyTapPatience;
  }
  const bool isCovered = !canBeTapped(button);
  std::erase_if(kept, [&](const KeptTap& tap) { return isOnButton(tap) && (isCovered || now >= tap.until); });
  const auto first = std::ranges::find_if(kept, isOnButton);
  return first != kept.end() && std::none_of(kept.begin(), first, [now](const KeptTap& earlier) {
           return earlier.isRested && now < earlier.until;
         });
}
}  // namespace PlayerView
