#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Refills the store of prestige buffs after each purchase. At the start it removes goods that the vendor
// cannot sell any more.
class VendorSystem : public Component {
  void enabled() override;
  void onGameStateInitialized();
  void onBuffPurchased(const std::string& buffId, int level);
};
}  // namespace GameLogic
