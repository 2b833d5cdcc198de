#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Removes goods that a vendor cannot sell any more, and refills the store of prestige buffs after each
// purchase.
class VendorSystem : public Component {
  void enabled() override;
  void onGameStateInitialized();
  void onBuffPurchased(const std::string& buffId, int level);
};
}  // namespace GameLogic
