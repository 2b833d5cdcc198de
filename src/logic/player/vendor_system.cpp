#include "logic/player/vendor_system.h"

#include "logic/binder.h"
#include "logic/events/gameplay_events.h"
#include "logic/events/shop_events.h"
#include "logic/player/prestige.h"

namespace GameLogic {
void VendorSystem::enabled() {
  on(gameplayEvents().GameStateInitialized, &VendorSystem::onGameStateInitialized);
  on(shopEvents().PrestigeBuffPurchased, &VendorSystem::refillBoostOffers);
}

void VendorSystem::onGameStateInitialized() { player().shop.Vendor.enforceInventoryLegality(); }

void VendorSystem::refillBoostOffers(const std::string& boughtBoostId, int level) {
  refillPrestigeBuffOffers(player(), {boughtBoostId, level});
}
}  // namespace GameLogic
