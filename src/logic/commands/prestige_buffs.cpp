#include "logic/commands/prestige_buffs.h"

#include "data/economy/prestige.h"
#include "logic/binder.h"
#include "logic/commands/resources.h"
#include "logic/events/shop_events.h"
#include "logic/player/player.h"
#include "logic/player/prestige.h"
#include "logic/player/save_service.h"
#include "logic/tables/database.h"
#include "online/game/online_service_manager.h"

namespace GameLogic {
namespace {
// A second tap would buy the same level again.
bool isBeingBought() {
  const auto& servers = Binder::OnlineServiceManager;
  return servers && servers->server.IsInFlight<online::requests::BuyPrestigeBuff>();
}
}  // namespace

Routine<bool> CmdBuyPrestigeBuff(std::string buffId, int level) {
  using data::ResourceType;
  const auto player = Binder::GameState.Player;
  const double cost = GetCostForPrestigeBuffLevel(level);
  const auto& owned = player->collection.PrestigeBuffs[buffId];
  const bool isNext = int(owned.size()) + 1 == level;
  if (!isNext || isBeingBought() || player->wallet.getResourceAmount(ResourceType::PrestigeCurrency) < cost)
    co_return false;
  // Paid at once, so that nothing else is bought with it; given back if nothing comes of it.
  CmdGainResources(ResourceType::PrestigeCurrency, -cost);
  if (const auto server = Binder::OnlineServiceManager) {
    const auto bought = server->server.Send(online::requests::BuyPrestigeBuff{buffId, level});
    co_await bought;
    if (!bought.IsSuccessful()) {
      CmdGainResources(ResourceType::PrestigeCurrency, cost);
      co_return false;
    }
  }
  const float value = database<data::PrestigeBuffValuesDatabase>().value(buffId, level);
  player->collection.PrestigeBuffs[buffId].push_back({level, value});
  if (Binder::SaveService) Binder::SaveService->QueueSave();
  shopEvents().PrestigeBuffPurchased(buffId, level);
  co_return true;
}
}  // namespace GameLogic
