#include "player/profile/vendor_system.h"

#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/events/shop_events.h"
#include "player/prestige/prestige_utils.h"

namespace GameLogic {
void VendorSystem::enabled() {
  on(gameplayEvents().GameStateInitialized, &VendorSystem::onGameStateInitialized);
  on(shopEvents().PrestigeBuffPurchased, &VendorSystem::refillBoostOffers);
}

void VendorSystem::onGameStateInitialized() { player().shop.Vendor.enforceInventoryLegality(); }

void VendorSystem::refillBoostOffers(const std::string& boughtBoostId, int level) {
  GenerateNewPrestigeBuffOffers(player(), {boughtBoostId, level});
}
}  // namespace GameLogic
