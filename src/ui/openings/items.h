#pragma once
#include <vector>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "player/items/item_instance.h"
#include "ui/openings/popups.h"

// Parameters of screens and tooltips for the squad's items. Pass them to openAbove() or openTooltip().
namespace PlayerView::menus {
using data::MenuType, data::MenuContentType;

struct Hero {
  static constexpr auto menu = MenuType::HeroMenu;
  static constexpr auto content = MenuContentType::NONE;
  std::vector<int> HiddenTabIndices;
  int tab = -1;  // -1: the tab that was open last
};
// Shows all items of one type, as a list or as cards.
struct Items {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  MenuContentId content = "ItemListContent";  // shows a list; "ItemGalleryContent" shows cards
  int tab = 1;                                // the type of the items: a data::ItemType
};
// Shows one item with all its perks.
struct ItemInfo {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = "ItemInfo";
  Ref<GameLogic::ItemInstance> item;  // none: the player's item with the highest level + rank, if any
};

// A tooltip with the name of an item.
struct ItemHint {
  static constexpr auto menu = MenuType::TooltipMenu;
  // ItemInfoTooltip shows the item's name and stars. WeaponItemTooltip and NonWeaponItemTooltip show only the
  // name.
  MenuContentType content = MenuContentType::ItemInfoTooltip;
  GameLogic::Item item;  // empty: the player cannot know yet which item he will get
};
}  // namespace PlayerView::menus
