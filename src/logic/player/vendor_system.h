#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Refills the store of boosts when the player has bought one. When the game starts, removes the goods from
// Shop::Vendor that can no longer be sold.
class VendorSystem : public Component {
  void enabled() override;
  void onGameStateInitialized();
  void onBuffPurchased(const std::string& buffId, int level);
};
}  // namespace GameLogic
