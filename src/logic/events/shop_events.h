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

// What is offered, bought and given away.
struct ShopEvents {
  Event<Ref<Vendor>> VendorInventoryRefreshed, VendorInventoryInspected;
  Event<const std::string& /*buffId*/, int /*level*/> PrestigeBuffPurchased;

  // The store whose goods change by the hour
  Event<> FOMOStoreRefreshed;
  Event<> FOMOPurchased;

  Event<> LimitedTimeOffersUpdated;
  Event<Ref<App::Offer>, const std::string& /*theme*/> LimitedTimeOfferShow;
  Event<Ref<App::Offer>> LimitedTimeOfferHide;

  // Rewards for watching a video, and presents
  Event<> IVIStateUpdated;
  Event<data::AdCategory> FreeGiftReceived;
  Event<> NewBossChestAdded;
  Event<> BossChestIntroAnimationFinished;
  Event<> ClaimedRoadMapGiftsUpdated;
};
ShopEvents& shopEvents();
}  // namespace GameLogic
