#pragma once
#include "logic/commands/deal.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

// Whether menus are opening, closing, or still ignoring taps.
inline bool menusMove() {
  using PlayerView::InputSystem;
  using View = PlayerView::Binder;
  const bool refuses = View::System<InputSystem>->isDisabled(InputSystem::Layer::MenuTransition);
  // Taps are also disabled during a purchase, although no menu moves then.
  return View::System<PlayerView::MenuSystem>->InTransition() || (refuses && !GameLogic::isPurchaseRunning());
}

// Returns a condition for World::until() that holds once no menu moves.
inline auto menusAreStill() {
  // After fewer frames, another menu may still open.
  return [still = 0]() mutable { return (still = menusMove() ? 0 : still + 1) > 10; };
}
