#include "player/commands/items.h"

#include <algorithm>

#include "data/balance/curves.h"
#include "data/enums/resource_type.h"
#include "player/commands/deal.h"
#include "player/events/collection_events.h"
#include "player/fight_link.h"
#include "player/game_state.h"
#include "player/items/owned_items.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"

namespace GameLogic {
using data::ResourceType;

ItemInstance* CmdGainItemInstance(std::string_view itemId) {
  const Item kind = findItem(itemId);
  if (!kind.Data) return nullptr;
  Player& player = GameLogic::player();
  ItemInstance& item = player.collection.Items.emplace_back(createItem(player, kind));
  item.Unlocked = true;
  saveSoon();
  collectionEvents().ItemGained(item);
  return &item;
}

void CmdEquipItem(Fighter onlyForEvent, ItemInstance& item) {
  Player& player = GameLogic::player();
  auto& owned = player.collection.Items;
  const bool isOwned = std::ranges::any_of(owned, [&](auto& one) { return &one == &item; });
  const size_t slot = slotOf(item.Item.Type);
  if (!isOwned || isItemInstanceEquipped(player, item) || slot >= player.squad.Items.size()) return;

  Ref<ItemInstance> replaced(item);
  fightLink().changeSquadStats([&] { std::swap(player.squad.Items[slot], replaced); });
  if (replaced) {  // the replaced item moves to the end of the player's items
    const auto place = std::ranges::find_if(owned, [&](auto& one) { return &one == replaced.get(); });
    owned.splice(owned.end(), owned, place);
  }
  saveSoon();
  collectionEvents().ItemEquipped(onlyForEvent, item, replaced);
}

void CmdEvolveItem(Fighter onlyForEvent, ItemInstance& item) {
  ++item.EvolveRank;
  saveSoon();
  collectionEvents().ItemEvolved(onlyForEvent, item);
}

void CmdInspectItem(ItemInstance& item) {
  item.InspectedByPlayer = true;
  saveSoon();
  collectionEvents().ItemInspected(item);
}

void CmdRerollItemPerk(ItemInstance& item, size_t perkIndex) {
  if (perkIndex >= item.Perks.size()) return;
  item.Perks[perkIndex] = RollNewRandomItemPerkInstance(player(), item);
  saveSoon();
}

bool CmdRerollItemPerks(ItemInstance& item) {
  if (item.Perks.empty()) return false;
  const double price = App::ConfigMeta::ItemRerollDiamondCostCurve(item.Item.Rarity(), item.RerollCount);
  if (!payAtOnce({.resources = {{ResourceType::Diamond, price}}, .what = "RerollItem"})) return false;
  for (size_t i = 0; i < item.Perks.size(); ++i)
    item.Perks[i] = RollNewRandomItemPerkInstance(player(), item);
  ++item.RerollCount;
  collectionEvents().ItemPerksRerolled(item, price);
  return true;
}
}  // namespace GameLogic
