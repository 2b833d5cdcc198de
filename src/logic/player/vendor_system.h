#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
// Replaces bought boosts in the store, and removes invalid goods of the vendor.
class VendorSystem : public Component {
  void enabled() override;
  void onGameStateInitialized();
  void onBuffPurchased(const std::string& buffId, int level);
};
}  // namespace GameLogic
