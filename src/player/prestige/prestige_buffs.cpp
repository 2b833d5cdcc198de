#include "player/prestige/prestige_buffs.h"

#include "data/economy/prestige.h"
#include "data/enums/resource_type.h"
#include "player/commands/deal.h"
#include "player/events/shop_events.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/player.h"
#include "player/tables/database.h"

namespace GameLogic {
Routine<bool> CmdBuyPrestigeBuff(std::string buffId, int level) {
  const auto player = Binder::GameState.Player;
  if (isOwned(*player, {buffId, level}) || !isBuffLevelInTables({buffId, level})) co_return false;
  const double cost = PrestigeUtils::GetCostForPrestigeBuffLevel(level);
  const Price price{.resources = {{data::ResourceType::PrestigeCurrency, cost}}, .what = buffId};
  if (!co_await buy(price, online::requests::BuyPrestigeBuff{buffId, level}, MenuDuringDeal::MayClose))
    co_return false;
  const float value =
      database<data::PrestigeBuffValuesDatabase>().GetPrestigeBuffValueFromBuffId(buffId, level);
  player->collection.PrestigeBuffs[buffId].push_back({level, value});
  shopEvents().PrestigeBuffPurchased(buffId, level);
  co_return true;
}
}  // namespace GameLogic
