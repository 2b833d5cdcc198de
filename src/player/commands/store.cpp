#include "player/commands/store.h"

#include <algorithm>

#include "data/config/ui.h"
#include "data/economy/shared_rules.h"
#include "data/enums/resource_type.h"
#include "player/commands/deal.h"
#include "player/commands/rewards.h"
#include "player/events/shop_events.h"
#include "player/profile/player.h"
#include "player/rewards/remote_reward.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"

namespace GameLogic {
using App::ConfigUi::CeremonyEntries;

Price priceOnShelf(const online::UserFOMOItemData& item) {
  return priceWithoutMaterials(item.CostId, item.RewardId);
}

bool CompareByPriceHighestToLowest(const online::UserFOMOItemData& one,
                                   const online::UserFOMOItemData& other) {
  const auto place = [](const online::UserFOMOItemData& item) {
    return std::tuple(item.IsClaimed, -priceOnShelf(item).resources[data::ResourceType::Diamond],
                      item.SlotIndex);
  };
  return place(one) < place(other);
}

bool isOnShelf(std::string_view setId) {
  const auto& shelf = player().shop.FOMOState;
  return setId == shelf.SetID && shelf.NextRefreshTimeStamp > serverTime();
}

Routine<std::vector<Reward>> CmdBuyFromShelf(std::string setId, int slotIndex) {
  const auto player = Binder::GameState.Player;
  const online::UserFOMOStateData shelf = player->shop.FOMOState;
  const auto item = std::ranges::find(shelf.StoreItems, slotIndex, &online::UserFOMOItemData::SlotIndex);
  if (!isOnShelf(setId) || item == shelf.StoreItems.end() || item->IsClaimed) co_return {};
  const Price price = priceOnShelf(*item);
  if (isFree(price)) co_return {};
  const auto bought = co_await buy(price, online::requests::ClaimFOMO{slotIndex, shelf.SetID});
  if (!bought) co_return {};
  player->shop.FOMOState = bought->FOMOData;
  shopEvents().FOMOPurchased();
  co_return CmdGrantAndListRewards(bought->Rewards, {.words = CeremonyEntries::FOMO_PURCHASE});
}

HuntPack huntPack(int number) {
  HuntPack pack{.price = {.what = "HuntPack_" + std::to_string(number)}};
  for (auto& [rarity, count, costId] : data::cardsInHuntPack(*Binder::Databases, number)) {
    (rarity == data::BuffRarity::Epic ? pack.epic : pack.common) += count;
    pack.price = pack.price + priceWithoutMaterials(costId, {}, count);
  }
  return pack;
}

Routine<std::vector<Reward>> CmdBuyHuntPack(int number) {
  const Price price = huntPack(number).price;
  if (isFree(price)) co_return {};
  const auto bought = co_await buy(price, online::requests::BuyVendorBuff{number});
  if (!bought) co_return {};
  co_return ceremonyList(OnlineSaveLoadHelper::RemoteRewardsToLocalRewards(bought->Rewards),
                         {.words = CeremonyEntries::FOMO_PURCHASE});
}
}  // namespace GameLogic
