#include "screens/items/item_screens.h"

#include <algorithm>
#include <array>

#include "data/config/ui.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation_utility.h"
#include "player/commands/items.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/items/owned_items.h"
#include "player/profile/player.h"
#include "ui/menus/menu_texts.h"
#include "ui/widgets/rows.h"
#include "ui/widgets/ui_util.h"

namespace PlayerView {
DEFINE_COMPONENT(ItemListContent)
DEFINE_COMPONENT(ItemGalleryContent)
DEFINE_COMPONENT(ItemInfo)
DEFINE_COMPONENT(ItemTooltip)
DEFINE_COMPONENT(ItemInfoTooltip)
DEFINE_COMPONENT(SellConfirmationTooltip)

using data::ItemType, data::L;
using GameLogic::ItemInstance, GameLogic::player;

namespace {
std::string ownedTokensText() {
  return MenuHelpers::BigValueToString(
      player().wallet.getResourceAmount(data::ResourceType::PrestigeCurrency), 0);
}
void openItemInfo(Ref<ItemInstance> piece) {
  GameLogic::CmdInspectItem(*piece);
  openAbove(menus::ItemInfo{.item = piece});
}
}  // namespace

// ---- All items of one type

Sprite ItemScreen::TabSprite() const {
  const auto& pictures = App::ConfigUi::pictures().ITEM_TYPE_ABSTRACT_SPRITES_IDS;
  const auto found = pictures.find(itemType());
  return found == pictures.end() ? Sprite() : found->second;
}
bool ItemScreen::UnlockNotificationActive() const {
  return GameLogic::getNumberOfUninspectedItems(player(), itemType()) > 0;
}

void ItemScreen::enabled() {
  auto& events = GameLogic::collectionEvents();
  refreshAfter(events.ItemGained, events.ItemEquipped, events.ItemInspected,
               GameLogic::playerEvents().ResourcesGained);
}

void ItemScreen::onPreShow() {
  onRefresh();
  UiUtil::ScrollToPosition(*VerticalGroup, 0, 1);
}

std::vector<ItemScreen::Entry> ItemScreen::entries() const {
  std::vector<Entry> owned, missing;
  for (auto& piece : player().collection.Items) {
    if (piece.Item.Type == itemType()) owned.push_back({piece.Item, piece});
  }
  std::ranges::stable_sort(owned, std::greater(), [](auto& one) { return one.item.Rarity(); });
  for (auto& item : GameLogic::getItems(itemType())) {
    if (!GameLogic::ownsItem(player(), item.Data->m_id)) missing.push_back({item, {}});
  }
  owned.insert(owned.end(), missing.begin(), missing.end());
  return owned;
}

void ItemListContent::onRefresh() {
  constexpr std::array types{ItemType::Weapon, ItemType::Armor, ItemType::Cloak};
  const auto all = entries();
  showRows(*VerticalGroup, all.size(), [&](SceneObject& row, size_t i) {
    const auto& [item, owned] = all[i];
    const auto cell = row.findHere<ItemListCell>();
    cell->refresh(item, owned.get());
    cell->ClickCallback = [cell, item, owned] {
      owned ? openItemInfo(owned) : openTooltip(cell->object(), menus::ItemHint{.item = item});
    };
  });
  showRows(*Worn, types.size(), [&](SceneObject& cell, size_t i) {
    const auto* piece = GameLogic::getEquippedItemOfType(player(), types[i]);
    cell.findHere<MaterialCell>()->initialize(piece ? piece->Item : GameLogic::Item());
  });
  TokenCount->text = ownedTokensText();
}

void ItemGalleryContent::onRefresh() {
  const auto all = entries();
  showRows(*VerticalGroup, all.size(), [&](SceneObject& row, size_t i) {
    const auto& [item, owned] = all[i];
    const auto card = row.findHere<Thing>();
    card->show(lookOfItem(item, owned.get()));
    card->ClickCallback = [this, item, owned] {
      Preview->initialize(item);
      if (owned) openItemInfo(owned);
    };
  });
  Preview->initialize(all.front().item);
  TokenCount->text = ownedTokensText();
}

// ---- Details of one item

std::string ItemInfo::title() const { return m_shown.item ? nameOfType(m_shown.item->Item.Type) : ""; }

void ItemInfo::onPreShow() {
  if (!m_shown.item) {
    const auto* best = GameLogic::getHighestLevelItemOwned(player());
    const auto found = std::ranges::find(player().collection.Items, best, [](auto& one) { return &one; });
    if (found != player().collection.Items.end()) m_shown.item = *found;
  }
  Cell->object().setActive(bool(m_shown.item));
  if (m_shown.item) Cell->initialize(*m_shown.item);
}

void ItemTooltip::onPreShow() { Title->text = m_shown.item.Data ? nameOfItem(m_shown.item) : L(nobodyKnows); }
void ItemInfoTooltip::onPreShow() {
  ItemTooltip::onPreShow();
  if (m_shown.item.Data) Title->text = L(m_shown.item.Data->m_name);
  fillStars(*StarsFrom, m_shown.item.Data ? m_shown.item.Rarity() + 1 : 0);
}
}  // namespace PlayerView
