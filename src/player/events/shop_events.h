#pragma once
#include <string>

#include "data/enums/rewards.h"
#include "engine/scene/event.h"
#include "engine/scene/ref.h"

namespace App {
class Offer;
}

namespace GameLogic {
class Vendor;

// Events about what the player can buy or claim, such as offers and gifts.
struct ShopEvents {
  Event<Ref<Vendor>> VendorInventoryRefreshed, VendorInventoryInspected;
  Event<const std::string& /*buffId*/, int /*level*/> PrestigeBuffPurchased;

  // The server has sent the goods that the shop sells now. They change every few hours.
  Event<> FOMOStoreRefreshed;
  Event<> FOMOPurchased;

  Event<> LimitedTimeOffersUpdated;
  Event<Ref<App::Offer>, const std::string& /*theme*/> LimitedTimeOfferShow;
  Event<Ref<App::Offer>> LimitedTimeOfferHide;

  // The server has sent the gifts that the player can get for watching videos.
  Event<> IVIStateUpdated;
  Event<data::AdCategory> FreeGiftReceived;
  Event<> NewBossChestAdded;
  Event<> BossChestIntroAnimationFinished;
  Event<> ClaimedRoadMapGiftsUpdated;
};
ShopEvents& shopEvents();
}  // namespace GameLogic
