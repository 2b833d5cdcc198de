#pragma once
#include <functional>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "online/game/event_list.h"
#include "ui/openings/opening.h"

// Each record holds the parameters of a screen for hunts. Pass it to openAbove() to open that screen.
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct JoinBossHunt {
  static constexpr auto menu = MenuType::JoinBossHuntMenu;
  static constexpr auto content = MenuContentType::NONE;
};
struct BossHunt {
  static constexpr auto menu = MenuType::BossHuntMenu;
  static constexpr auto content = MenuContentType::NONE;
  int tab = -1;  // -1: the tab that was open last
};
// Shows the player's result at the end of a hunt.
struct BossHuntEnd {
  static constexpr auto menu = MenuType::BossHuntEndPopup;
  static constexpr auto content = MenuContentType::NONE;
  online::EventListModel::Hunt BossEvent;
  std::function<void()> OnPopupEnd = {};  // called when the popup closes
};
}  // namespace PlayerView::menus
