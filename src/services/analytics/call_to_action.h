#pragma once
#include <string>

#include "engine/fields/fields.h"
#include "online/records/account.h"

namespace Service {
// What asks the player to do something, and how: an offer, a video, a rating.
ENUM(CTACategory, IVI, IAP, RateGame, EnableNotifications, FeatureConsumption, CurrencyConsumption,
     VisitCurrencyStore, VisitContentStore, Social, Ads, Brand, Tapjoy)
ENUM(FlowPlacement, PreGame, InGame, PostGame, Menus)

struct CallToAction {
  std::string name;
  std::string category;  // a CTACategory, or what the server calls it
  std::string subcategory;
  FlowPlacement placement{};
  std::string recentScreen = "n/a";
};

// Tells that it was seen, tapped or followed, and how often by this player: since the program began, and on
// this device at all.
void GenerateCTAEvent(const CallToAction&, online::CountType);
}  // namespace Service
