#include "ui/menus/room_menus.h"

#include <algorithm>

#include "fight/dungeon/active_dungeon.h"
#include "player/game_state.h"

namespace PlayerView {
DEFINE_COMPONENT(RoomStartMenu)
DEFINE_COMPONENT(RoomTransitionMenu)

Routine<> RoomStartMenu::preShowRoutine(MenuEntry) {
  constexpr size_t digits = 3;
  const auto run = GameLogic::activeRun();
  const std::string floor = std::to_string(run ? run->Floor : 0);
  // Nothing opens this menu yet, so its text is not translated.
  Dungeon->text = "FLOOR " + std::string(digits - std::min(digits, floor.size()), '0') + floor;
  Battle->text = "Battle X";
  co_return;
}
}  // namespace PlayerView
