#pragma once
#include "engine/formats/utf8.h"
#include "screens/items/item_cells.h"
#include "ui/menus/menu.h"
#include "ui/menus/tooltip.h"
#include "ui/openings/items.h"

namespace PlayerView {
// Base of the two screens that show all items of one type, as a list or as cards.
class ItemScreen : public Shows<menus::Items> {
 public:
  Ref<SceneObject> VerticalGroup;
  std::string title() const override { return upperCase(nameOfType(itemType(), true)); }
  Sprite TabSprite() const override;
  bool UnlockNotificationActive() const override;
  void onPreShow() override;

 protected:
  struct Entry {
    GameLogic::Item item;
    Ref<GameLogic::ItemInstance> owned;
  };
  data::ItemType itemType() const { return static_cast<data::ItemType>(m_shown.tab); }
  std::vector<Entry> entries() const;
  void enabled() override;
};

// Shows the items as a list, below the equipment that is worn.
class ItemListContent : public ItemScreen {
 public:
  Ref<SceneObject> Worn;
  Ref<SmartText> TokenCount;
  FIELDS(VerticalGroup, Worn, TokenCount)
  void onRefresh() override;
  COMPONENT(ItemListContent)
};

// Shows the items as cards. Above them is a preview of one item.
class ItemGalleryContent : public ItemScreen {
 public:
  Ref<ItemPreviewCell> Preview;
  Ref<SmartText> TokenCount;
  FIELDS(VerticalGroup, Preview, TokenCount)
  void onRefresh() override;
  COMPONENT(ItemGalleryContent)
};

class ItemInfo : public Shows<menus::ItemInfo> {
 public:
  Ref<PlayerInfoItemCell> Cell;
  FIELDS(Cell)
  std::string title() const override;
  void onPreShow() override;
  COMPONENT(ItemInfo)
};

// Shows the name of an item, or a fixed text if there is no item.
class ItemTooltip : public Shows<menus::ItemHint, TooltipContent> {
 public:
  TextKey nobodyKnows;
  WORDS(nobodyKnows)
  FIELDS(nobodyKnows, Arrow, Title)
  void onPreShow() override;
  bool CapturesInput() const override { return false; }
  COMPONENT(ItemTooltip)
};

// Shows the name of an item and its rarity in stars.
class ItemInfoTooltip : public ItemTooltip {
 public:
  Ref<SceneObject> StarsFrom;
  FIELDS(nobodyKnows, Arrow, Title, StarsFrom)
  void onPreShow() override;
  COMPONENT(ItemInfoTooltip)
};

// Asks whether to sell an item. Its button only closes the tooltip: items cannot be sold yet.
class SellConfirmationTooltip : public TooltipContent {
 public:
  FIELDS(Arrow, Title)
  void onSellButtonClicked() { _Close(); }
  CALLS(onSellButtonClicked)
  COMPONENT(SellConfirmationTooltip)
};
}  // namespace PlayerView
