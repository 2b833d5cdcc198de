#pragma once
#include <string>

#include "engine/fields/fields.h"
#include "online/records/account.h"

namespace Service {
// What an offer, a video or another call to action wants the player to do.
ENUM(CTACategory, IVI, IAP, RateGame, EnableNotifications, FeatureConsumption, CurrencyConsumption,
     VisitCurrencyStore, VisitContentStore, Social, Ads, Brand, Tapjoy)
ENUM(FlowPlacement, PreGame, InGame, PostGame, Menus)

struct CallToAction {
  std::string name;
  std::string category;  // a `CTACategory`, or a category that the server has sent
  std::string subcategory;
  FlowPlacement placement{};
  std::string recentScreen = "n/a";
};

namespace CTAAnalytics {
// Reports that the player has seen, tapped or followed a call to action, such as an offer.
void GenerateCTAEvent(const CallToAction&, online::CountType);
}  // namespace CTAAnalytics
}  // namespace Service
