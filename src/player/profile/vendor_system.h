#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Refills the store of boosts after a purchase. When the game starts, removes invalid goods from another
// shop, the vendor.
class VendorSystem : public Component {
  void enabled() override;
  void onGameStateInitialized();
  void refillBoostOffers(const std::string& boughtBoostId, int level);
};
}  // namespace GameLogic
