#pragma once
#include <vector>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "logic/items/item_instance.h"
#include "ui/openings/opening.h"

// What the squad wears.
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct Hero {
  static constexpr auto menu = MenuType::HeroMenu;
  static constexpr auto content = MenuContentType::NONE;
  std::vector<int> HiddenTabIndices;
  int tab = -1;  // the one that was open last
};

// ---- what a tooltip says: see openTooltip()

struct ItemHint {
  static constexpr auto menu = MenuType::TooltipMenu;
  MenuContentType content = MenuContentType::ItemInfoTooltip;  // or NonWeaponItemTooltip
  GameLogic::ItemInstance item;
};
}  // namespace PlayerView::menus
