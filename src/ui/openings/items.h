#pragma once
#include <vector>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "logic/items/item_instance.h"
#include "ui/openings/popups.h"

// What the squad wears.
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct Hero {
  static constexpr auto menu = MenuType::HeroMenu;
  static constexpr auto content = MenuContentType::NONE;
  std::vector<int> HiddenTabIndices;
  int tab = -1;  // the one that was open last
};
// All pieces of one type, as a list or as cards.
struct Items {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  MenuContentId content = "ItemListContent";  // or "ItemGalleryContent"
  int tab = 1;                                // a data::ItemType
};
// One piece, and all that it does.
struct ItemInfo {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = "ItemInfo";
  Ref<GameLogic::ItemInstance> item;  // none: the best one
};

// ---- what a tooltip says: see openTooltip()

struct ItemHint {
  static constexpr auto menu = MenuType::TooltipMenu;
  MenuContentType content = MenuContentType::ItemInfoTooltip;  // or one of its three likes
  GameLogic::Item item;                                        // none: whatever comes
};
}  // namespace PlayerView::menus
