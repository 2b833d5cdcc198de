#pragma once
#include <functional>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "online/game/event_list.h"
#include "ui/openings/opening.h"

// Hunts that everybody joins for a few days.
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct JoinBossHunt {
  static constexpr auto menu = MenuType::JoinBossHuntMenu;
  static constexpr auto content = MenuContentType::NONE;
};
struct BossHunt {
  static constexpr auto menu = MenuType::BossHuntMenu;
  static constexpr auto content = MenuContentType::NONE;
  int tab = -1;  // the one that was open last
};
// How a hunt has ended for the player.
struct BossHuntEnd {
  static constexpr auto menu = MenuType::BossHuntEndPopup;
  static constexpr auto content = MenuContentType::NONE;
  online::EventListModel::Hunt BossEvent;
  std::function<void()> OnPopupEnd = {};  // when he has closed it
};
}  // namespace PlayerView::menus
