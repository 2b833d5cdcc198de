#pragma once
#include "screens/items/item_cells.h"
#include "ui/menus/menu.h"
#include "ui/menus/tooltip.h"
#include "ui/openings/items.h"

namespace PlayerView {
// All pieces of one type: first what the player has, the rarest first, then what he could still find.
class ItemScreen : public Shows<menus::Items> {
 public:
  Ref<SceneObject> VerticalGroup;
  std::string title() const override { return nameOfType(itemType(), true); }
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

// As a list, below what the squad wears.
class ItemListContent : public ItemScreen {
 public:
  Ref<SceneObject> Worn;
  Ref<Text> TokenCount;
  FIELDS(VerticalGroup, Worn, TokenCount)
  void onRefresh() override;
  COMPONENT(ItemListContent)
};

// As cards. What one taps says more about itself above them.
class ItemGalleryContent : public ItemScreen {
 public:
  Ref<ItemPreviewCell> Preview;
  Ref<Text> TokenCount;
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

// ---- a few words about a piece

// What it is called: any piece, or one that nobody knows yet.
class ItemTooltip : public Shows<menus::ItemHint, TooltipContent> {
 public:
  TextKey nobodyKnows;
  WORDS(nobodyKnows)
  FIELDS(nobodyKnows, Arrow, Title)
  void onPreShow() override;
  bool CapturesInput() const override { return false; }
  COMPONENT(ItemTooltip)
};

// And how rare it is.
class ItemInfoTooltip : public ItemTooltip {
 public:
  Ref<SceneObject> StarsFrom;
  FIELDS(nobodyKnows, Arrow, Title, StarsFrom)
  void onPreShow() override;
  COMPONENT(ItemInfoTooltip)
};

// Is it really to go? Nobody buys it yet.
class SellConfirmationTooltip : public TooltipContent {
 public:
  FIELDS(Arrow, Title)
  void onSellButtonClicked() { _Close(); }
  CALLS(onSellButtonClicked)
  COMPONENT(SellConfirmationTooltip)
};
}  // namespace PlayerView
