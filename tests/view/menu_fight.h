#pragma once
#include "core/root/binder.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/screens/touch_input.h"
#include "menus_settle.h"
#include "player/missions/mission_system.h"
#include "seen_fight.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu_contents.h"
#include "ui/menus/menu_system.h"

// A fight in which tests can tap and open menus. Positions are shares of the screen's size.
struct MenuFight : SeenFight {
  static constexpr Vector2 middle{0.5f, 0.5f};
  Ref<PlayerView::MenuSystem> menus;

  MenuFight() {
    App::Binder::Touch = object().add<TouchInput>();
    GameLogic::Binder::MissionSystem = make<GameLogic::MissionSystem>();
    View::System<PlayerView::InputSystem> = make<PlayerView::InputSystem>();
    View::System<PlayerView::MenuContentResources> = make<PlayerView::MenuContentResources>();
    View::System<PlayerView::MenuSystem> = menus = make<PlayerView::MenuSystem>();
  }

  // Lets frames pass until no menu opens or closes, and the player can tap again.
  void settled(std::source_location where = std::source_location::current()) {
    until(menusAreStill(), where);
  }

  void press(Vector2 at = middle) { input().pressed(pixels(at)), frames(2); }
  void pull(Vector2 to) { input().moved(pixels(to)), frames(1); }
  void release(Vector2 at = middle) { input().released(pixels(at)), frames(2); }

 private:
  static Vector2 pixels(Vector2 at) { return {at.x * float(screen().width), at.y * float(screen().height)}; }
};
