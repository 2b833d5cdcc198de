#pragma once
#include "player/commands/deal.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

// Whether a menu is opening or closing, or taps are ignored because of that.
inline bool menusMove() {
  using PlayerView::InputSystem;
  using View = PlayerView::Binder;
  const bool refuses = View::System<InputSystem>->isDisabledBy(InputSystem::Layer::MenuTransition);
  // A purchase disables taps, too. So while one runs, disabled taps do not mean that a menu is moving.
  return View::System<PlayerView::MenuSystem>->InTransition() || (refuses && !GameLogic::isPurchaseRunning());
}

// A condition for World::until(): no menu has moved for over 10 frames, so none is still about to open.
inline auto menusAreStill() {
  return [still = 0]() mutable { return (still = menusMove() ? 0 : still + 1) > 10; };
}
